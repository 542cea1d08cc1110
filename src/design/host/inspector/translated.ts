import { translate } from '#platform';

interface Choice<Id extends string> {
  readonly id: Id;
  readonly name: string;
}

/** Choices with their names in the user's language. */
export function translated<Id extends string>(choices: readonly Choice<Id>[]): Choice<Id>[] {
  return choices.map(({ id, name }) => ({ id, name: translate(name) }));
}
