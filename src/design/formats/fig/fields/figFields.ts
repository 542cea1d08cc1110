import type { NodeField } from '#design/scene';
import { components, variables } from './components';
import { corners } from './corners';
import type { FigField, FigFieldRows, NotInFiles, PartName, RecordField } from './FigFieldRow';
import { identity } from './identity';
import { layout } from './layout';
import { look } from './look';
import { place } from './place';
import { shapes } from './shapes';
import { strokes } from './strokes';
import { text, textCaches } from './text';

/** How .fig files say each field of a layer. */
export const figFields = {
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
} satisfies FigFieldRows;

/** The fields that this part of a record says. */
export type FieldOfPart<Part extends PartName> = {
  [Field in NodeField]: (typeof figFields)[Field] extends { readonly part: Part } ? Field : never;
}[NodeField];

/** The fields of a record that speak of a layer's. */
export type LayerRecordField = {
  [Field in NodeField]: (typeof figFields)[Field] extends { readonly from: readonly (infer Said extends RecordField)[] }
    ? Said
    : never;
}[NodeField];

/** The fields that files hold, each with its row. */
export const figFieldRows = Object.entries<FigField | NotInFiles>(figFields).flatMap(([field, row]) =>
  'notInFiles' in row ? [] : [[field as NodeField, row] as const],
);
