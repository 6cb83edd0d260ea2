import { expect, test } from "vitest";
import { render } from "vitest-browser-react";
import { Several } from "./several";

test("the rest of a long list comes as its end comes near", async () => {
  const items = Array.from({ length: 100 }, (_, index) => index);
  const page = await render(
    <Several of={items}>
      {(shown) =>
        shown.map((item) => (
          <p key={item} style={{ height: 100 }}>
            {item}
          </p>
        ))
      }
    </Several>,
  );
  const rows = () => page.container.querySelectorAll("p").length;
  await expect.poll(rows).toBeGreaterThan(0);
  expect(rows()).toBeLessThan(100);
  await expect
    .poll(() => {
      scrollTo(0, document.body.scrollHeight);
      return rows();
    })
    .toBe(100);
});
