/**
 * Works out a pay formula by recursive descent, without running it as code. formulaValue cuts the
 * text into tokens, and sum, product and factor share one reader that only moves forward. Each
 * level calls the one that binds tighter, so 2 + 3 * 4 gives 14, and a bracket leads back to sum.
 */
type Names = Record<string, number>;
type Reader = { peek: () => string | undefined; take: () => string };

/** What a formula may name, with values to try it by. */
export const formulaNames = { basic: 1, days: 1, month_days: 1 };

/** What a pay component's formula gives: numbers, names, + - * /, brackets, min, max and round. Null when it makes no sense. */
export function formulaValue(formula: string, names: Names): number | null {
  // Any other sign becomes a token of its own, so nothing is dropped unseen: .5 is read as a dot
  // and a 5, and the dot is refused as an unknown name.
  const tokens = formula.match(/\d+(\.\d+)?|[a-z_]+|[^\s]/gi) ?? [];
  let at = 0;
  const reader = {
    peek: () => tokens[at],
    take: () => {
      const token = tokens[at++];
      if (token === undefined) throw new SyntaxError("It ends too early");
      return token;
    },
  };
  try {
    const value = sum(reader, names);
    // Tokens left over, as in "2 3", make it null, and so does a division by zero.
    return reader.peek() === undefined && Number.isFinite(value) ? value : null;
  } catch (error) {
    if (error instanceof SyntaxError) return null;
    throw error;
  }
}

function sum(reader: Reader, names: Names): number {
  let value = product(reader, names);
  while (reader.peek() === "+" || reader.peek() === "-")
    value += (reader.take() === "+" ? 1 : -1) * product(reader, names);
  return value;
}

function product(reader: Reader, names: Names): number {
  let value = factor(reader, names);
  while (reader.peek() === "*" || reader.peek() === "/") {
    if (reader.take() === "*") value *= factor(reader, names);
    else value /= factor(reader, names);
  }
  return value;
}

const functions: Record<string, (...values: number[]) => number> = { min: Math.min, max: Math.max, round: Math.round };

function factor(reader: Reader, names: Names): number {
  const token = reader.take();
  if (token === "-") return -factor(reader, names);
  if (token === "(") return list(reader, names)[0] as number;
  if (/^\d/.test(token)) return Number(token);
  if (Object.hasOwn(functions, token) && reader.peek() === "(") {
    reader.take();
    return functions[token]?.(...list(reader, names)) ?? 0;
  }
  // Asks for own names only, so that a word like constructor is not found on the prototype.
  if (!Object.hasOwn(names, token)) throw new SyntaxError(`Nothing is called ${token}`);
  return names[token] as number;
}

/** Up to the closing bracket. */
function list(reader: Reader, names: Names): number[] {
  const values = [sum(reader, names)];
  while (reader.peek() === ",") {
    reader.take();
    values.push(sum(reader, names));
  }
  if (reader.take() !== ")") throw new SyntaxError("A bracket stays open");
  return values;
}
