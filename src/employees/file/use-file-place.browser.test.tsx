import { createMemoryHistory, createRootRoute, createRouter, RouterProvider } from "@tanstack/react-router";
import { expect, test } from "vitest";
import { render } from "vitest-browser-react";
import { fileSections } from "./sections";
import { useFilePlace } from "./use-file-place";

function Place() {
  const { tab, change, choose, toggle, startChanging } = useFilePlace("id", fileSections);
  return (
    <>
      <output>
        {tab}, {change.section?.name ?? "nothing"} to change
      </output>
      <button type="button" onClick={() => startChanging("pay")}>
        Change pay
      </button>
      <button type="button" onClick={() => choose("person")}>
        Person
      </button>
      <button type="button" onClick={() => toggle("payment")}>
        Payment
      </button>
    </>
  );
}

test("a change that was begun is not begun again by coming back", async () => {
  const router = createRouter({
    routeTree: createRootRoute({ component: Place, notFoundComponent: () => null }),
    history: createMemoryHistory({ initialEntries: ["/employees/id"] }),
  });
  const page = await render(<RouterProvider router={router as never} />);
  const state = page.getByRole("status");
  await expect.element(state).toHaveTextContent("overview, nothing to change");
  const press = (name: string) => page.getByRole("button", { name }).click();

  await press("Change pay");
  await expect.element(state).toHaveTextContent("pay, pay to change");
  router.history.back();
  await expect.element(state).toHaveTextContent("overview, nothing to change");
  router.history.forward();
  await expect.element(state).toHaveTextContent("pay, nothing to change");

  await press("Change pay");
  await expect.element(state).toHaveTextContent("pay, pay to change");
  await press("Payment");
  await expect.element(state).toHaveTextContent("pay, nothing to change");

  await press("Change pay");
  await press("Person");
  await expect.element(state).toHaveTextContent("person, nothing to change");
});
