import type { FieldWith, NodeField } from '#design/scene';
import type { NodeChange, OldStyleIds, VariableField } from '../schema/FigRecords';

export type RecordField = Exclude<keyof NodeChange, keyof OldStyleIds>;

/** How .fig files say a field of a layer. */
export interface FigField {
  /** Which of `nodeParts` reads it; null where that happens as the record gets its place in the design. */
  readonly part: PartName | null;
  /** The fields of a record that say it. */
  readonly from: readonly RecordField[];
  /** How an instance says that a layer in it has another value than in the component. */
  readonly changed: ChangedAs | null;
  /** What files call it where it follows a variable. */
  readonly variable: VariableField | null;
}

export type PartName =
  | 'constraints'
  | 'base'
  | 'fills'
  | 'effects'
  | 'styles'
  | 'publishing'
  | 'masks'
  | 'corners'
  | 'shape'
  | 'text'
  | 'stack'
  | 'grid'
  | 'geometry'
  | 'strokes'
  | 'limits'
  | 'bindings'
  | 'modes'
  | 'autoRename'
  | 'plugins'
  | 'exports'
  | 'relaunch'
  | 'components'
  | 'variant'
  | 'textPath';

/** What instances can change and variables can say, files must have a name for. */
export interface FigFieldRow<Field extends NodeField> extends FigField {
  readonly changed: Field extends ChangeableField ? ChangedAs : ChangedAs | null;
  readonly variable: Field extends FieldWith<'variable', 'FLOAT' | 'STRING' | 'BOOLEAN'> ? VariableField : null;
}

/** For what files don't hold, with the reason. */
export interface NotInFiles {
  readonly notInFiles: string;
}

export type FigFieldRows = { readonly [Field in NodeField]-?: FigFieldRow<Field> | NotInFiles };

/** Each binding is said by itself. */
type ChangeableField = Exclude<FieldWith<'instances', 'instance' | 'layers'>, 'boundVariables'>;

/** By the record's field that says it. */
export type ChangedAs = { readonly [Name in RecordField]?: ChangedValue };

export interface ChangedValue {
  readonly kind: OverrideKind;
  /** What a file says for "none". */
  readonly absent?: unknown;
}

/** How a changed field goes over between a file's instance and the design's. */
export type OverrideKind =
  | 'text'
  | 'text-style'
  | 'paint'
  | 'size'
  /** Pixels that grow with the instance. */
  | 'layout-distance'
  | 'layout-mode'
  /** Whether a row, a column or a grid; the studio keeps grids in plugin data. */
  | 'arrangement'
  /** What the studio keeps in plugin data, which names the fields that are changed. */
  | 'metadata'
  | 'node';

/** What a file has of notes, connectors and shapes with text in the place of an outline. */
export const drawnParts = ['derivedImmutableFrameData', 'nodeGenerationData'] as const;

/** One field of the record says it. */
export function saidAs<Part extends PartName, Name extends RecordField>(part: Part, name: Name, absent?: unknown) {
  return { part, from: [name], changed: { [name]: node(absent) } } as const;
}

/** Written like the layer's own record, or as `absent` where that leaves it out. */
export function node(absent?: unknown): ChangedValue {
  return absent === undefined ? { kind: 'node' } : { kind: 'node', absent };
}
