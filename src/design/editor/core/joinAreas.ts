/** One object with all functions of these areas. Two with a name in common don't compile, since one of the functions would silently get lost. */
export function joinAreas<Areas extends readonly object[]>(
  areas: readonly [...Areas] & Distinct<Areas>,
): Joined<Areas> {
  return Object.assign({}, ...areas);
}

type Joined<Areas extends readonly object[]> = Areas extends readonly [infer First, ...infer Others extends object[]]
  ? First & Joined<Others>
  : unknown;

type Distinct<Areas extends readonly object[]> = [DoubleNames<Areas>] extends [never]
  ? unknown
  : { doubleNames: DoubleNames<Areas> };

type DoubleNames<Areas, Known = never> = Areas extends readonly [infer First, ...infer Others]
  ? (keyof First & Known) | DoubleNames<Others, Known | keyof First>
  : never;
