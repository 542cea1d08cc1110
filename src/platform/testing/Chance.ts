/** Choices by chance, which the same seed repeats. */
export interface Chance {
  /** Whether something happens that does so in this share of all cases. */
  is(share: number): boolean;
  number(min: number, max: number): number;
  /** A whole number; both ends are possible. */
  whole(min: number, max: number): number;
  /** Mostly an everyday number, sometimes one as large or as small as the range allows. */
  wild(min: number, max: number): number;
  pick<Item>(items: readonly Item[]): Item;
}

export function createChance(seed: number): Chance {
  let state = (Math.abs(Math.trunc(seed)) % 2_147_483_646) + 1;
  const next = () => {
    state = (state * 48_271) % 2_147_483_647;
    return (state - 1) / 2_147_483_646;
  };
  const chance: Chance = {
    is: (share) => next() < share,
    number: (min, max) => min + next() * (max - min),
    whole: (min, max) => Math.min(max, min + Math.floor(next() * (max - min + 1))),
    wild(min, max) {
      if (chance.is(0.1)) return chance.pick([min, max]);
      const reach = 10 ** chance.whole(0, 6);
      return chance.number(Math.max(min, -reach), Math.min(max, reach));
    },
    pick: (items) => items[chance.whole(0, items.length - 1)],
  };
  return chance;
}
