import { useIntersection } from "@mantine/hooks";
import { type ReactNode, startTransition, useEffect, useState } from "react";

const step = 40;

/** The first of many; the others follow as the end of them comes near. */
export function Several<Item>({ of: items, children }: { of: Item[]; children: (shown: Item[]) => ReactNode }) {
  const [count, setCount] = useState(step);
  const { ref, entry } = useIntersection({ rootMargin: "600px" });
  useEffect(() => {
    if (entry?.isIntersecting) startTransition(() => setCount((before) => before + step));
  }, [entry]);
  return (
    <>
      {children(items.slice(0, count))}
      {items.length > count && <div key={count} ref={ref} style={{ height: 1 }} />}
    </>
  );
}
