/*
 * Checks that `withDuties` makes duties when they are first needed, whatever their order, and
 * throws when two wait for each other.
 */
import { expect, test } from 'vitest';
import { withDuties } from './withDuties';

interface Kitchen {
  readonly heat: number;
  readonly cook: { meal: string };
  readonly stove: { name: string };
}

test('a duty can take hold of one that stands after it', () => {
  const kitchen: Kitchen = withDuties(
    { heat: 180 },
    { cook: ({ stove, heat }) => ({ meal: `${stove.name} at ${heat}` }), stove: () => ({ name: 'gas' }) },
  );
  expect(kitchen).toEqual({ heat: 180, cook: { meal: 'gas at 180' }, stove: { name: 'gas' } });
});

test('two duties that need each other to be made are refused by name', () => {
  const makeKitchen = (): Kitchen =>
    withDuties(
      { heat: 180 },
      { cook: ({ stove }) => ({ meal: stove.name }), stove: ({ cook }) => ({ name: cook.meal }) },
    );
  // `cook` is begun first and asks for `stove`, which asks for `cook` again; its getter already
  // throws by then, so the message names `cook`.
  expect(makeKitchen).toThrow('"cook" is needed while it is being made.');
});
