import type { NodeField } from '../nodes/DesignNode';
import { components, variables } from './components';
import { corners } from './corners';
import type { FieldRow, FieldRows } from './FieldRow';
import { identity } from './identity';
import { layout } from './layout';
import { look } from './look';
import { place } from './place';
import { shapes } from './shapes';
import { strokes } from './strokes';
import { text, textCaches } from './text';

/** A row for every field of design nodes. What the document does with fields follows from here. */
export const nodeFields = {
  ...identity,
  ...place,
  ...look,
  ...corners,
  ...strokes,
  ...shapes,
  ...text,
  ...textCaches,
  ...layout,
  ...components,
  ...variables,
} satisfies FieldRows;

/** Each field with its row, whose functions take and give what the field holds. */
export const fieldRows = Object.entries(nodeFields) as readonly (readonly [string, unknown])[] as readonly (readonly [
  NodeField,
  FieldRow<unknown>,
])[]; // a list can't say which value goes with which name

type Question = Exclude<keyof FieldRow<unknown>, 'copy' | 'scale'>;
type Answers = Pick<FieldRow<unknown>, Question>;

/** The fields whose row gives the question this answer. */
export type FieldWith<Asked extends Question, Answer extends Answers[Asked]> = {
  [Field in NodeField]: (typeof nodeFields)[Field] extends { readonly [Each in Asked]: Answer } ? Field : never;
}[NodeField];

/** The fields whose row gives the question one of these answers. */
export function fieldsWith<Asked extends Question, const Answer extends Answers[Asked]>(
  question: Asked,
  ...answers: readonly Answer[]
): readonly FieldWith<Asked, Answer>[] {
  const wanted: readonly unknown[] = answers;
  const fields = fieldRows.filter(([, row]) => wanted.includes(row[question])).map(([field]) => field);
  return fields as FieldWith<Asked, Answer>[]; // exactly those that the type names
}
