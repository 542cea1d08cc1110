import type { DesignNode, NodeField } from '../nodes/DesignNode';
import type { VariableType } from '../variables/Variable';

/** All that has to be known of a field of design nodes. Its default stands in `DefaultNode`, for browsers are slower to make nodes from a table. */
export interface FieldRow<Value> {
  /** A value that shares no list, record or byte with the given one; null for plain values. */
  readonly copy: ((value: Value) => Value) | null;
  /** Who takes it over from a component. */
  readonly instances: Following;
  /** The value with all its lengths times `factor`; null where it has none. */
  readonly scale: ((value: Value, factor: number) => Value) | null;
  /** Whether it follows the node's box when somebody drags that. */
  readonly stretches: boolean;
  readonly layout: LayoutInfluence;
  readonly text: TextInfluence;
  readonly outline: OutlineInfluence;
  /** Names the shared style from which the value may come. */
  readonly style: StyleField | null;
  /** The variables that it, or each paint in it, can follow. */
  readonly variable: VariableType | null;
  /** Whether it leads to other nodes, styles, variables or properties, which have other ids in another document. */
  readonly refers: boolean;
  /** What stays when another layer takes the place of this one: how it lies in its parent, or how it looks, too. */
  readonly stays: 'place' | 'look' | null;
  /** Copied even while a file is read, when copies may share all that the file brings anyway. */
  readonly isNeverShared?: true;
  /** Copies of incomplete records have an empty list here. */
  readonly isAlwaysThere?: true;
}

/** The row of a plain value that nothing follows from. Rows that begin with it say only what is otherwise. */
export const plain = {
  copy: null,
  instances: 'never',
  scale: null,
  stretches: false,
  layout: null,
  text: null,
  outline: null,
  style: null,
  variable: null,
  refers: false,
  stays: null,
} as const;

export type FieldRows = { readonly [Field in NodeField]-?: FieldRow<NonNullable<DesignNode[Field]>> };

export type Following =
  /** An instance does, and each layer in it. What was changed there stays. */
  | 'instance'
  /** The layers in an instance do. What was changed there stays. */
  | 'layers'
  /** The layers in an instance always have what the component has. */
  | 'always'
  /** The layers in an instance do, as `changesOfChild` works it out. */
  | 'special'
  | 'never';

export type LayoutInfluence =
  /** Where the node lies, and how it is turned there. */
  | 'place'
  | 'size'
  /** What auto layout, or a parent that is resized, makes of places and sizes. */
  | 'flow'
  /** What the node draws reaches less or farther. */
  | 'outline'
  /** Whether there is anything to lay out, and how much of it shows. */
  | 'presence'
  /** Other nodes lie in it, or it in others. */
  | 'tree'
  | null;

export type TextInfluence =
  /** The words of a text and their widths follow from it. */
  | 'words'
  /** The places of its letters do. */
  | 'lines'
  /** Only the drawing does. */
  | 'ink'
  /** How much room the lines have. */
  | 'room'
  /** The room, and with it the drawing. */
  | 'size'
  | null;

/** Which outlines that a file has of layers no longer hold once the field changes. Each answer includes those below it. */
export type OutlineInfluence =
  /** What the layer covers. */
  | 'shape'
  /** What its strokes cover. */
  | 'strokes'
  /** That of a boolean shape around the layer: where it lies there, and whether it counts. */
  | 'combined'
  | null;

export type StyleField = 'fillStyleId' | 'strokeStyleId' | 'textStyleId' | 'effectStyleId' | 'gridStyleId';
