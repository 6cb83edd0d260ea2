/** What several areas give and another reads without knowing them: pay inputs of a month, missions on a day. */
export function makePool<Question, Item>() {
  const givers: ((question: Question) => Item[])[] = [];
  return {
    give: (from: (question: Question) => Item[]) => void givers.push(from),
    all: (question: Question) => givers.flatMap((from) => from(question)),
  };
}
