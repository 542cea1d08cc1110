import { z } from 'zod';
import { clamp } from '#basics';
import type { FlowDirection } from '../nodes/DesignNode';
import { EXPORT_FORMATS } from '../nodes/ExportSetting';
import { commentThread } from './CommentThread';
import { componentBehaviour } from './ComponentBehaviour';
import { ifValid, jsonEntry, listOfValid, textEntry } from './NodeMetadataKey';
import { shaderEntry } from './ShaderEntry';

const text = z.string();
/** Also false when missing. */
const isTrue = z.boolean().catch(false);
const cssValue = text.trim().min(1).max(1000);
const direction: readonly FlowDirection[] = ['AUTO', 'LTR', 'RTL'];
const modeAttributeName = text
  .trim()
  .max(100)
  .regex(/^[a-z_][\w-]*$/i);

const gridTracks = z.array(z.object({ sizing: z.enum(['FR', 'FIXED', 'AUTO']), value: z.number() }));

/** What the studio keeps in design files that they have no field for. */
export const NodeMetadataKeys = {
  textDirection: textEntry('textDirection', 'format', direction),
  layoutDirection: textEntry('layoutDirection', 'format', direction),
  textLanguage: jsonEntry('textLanguage', 'format', text.min(1)),
  /** The whole name of a font's family, which files shorten. */
  fontFamily: jsonEntry('fontFamily', 'format', text.min(1)),
  /** The sizes of a row or column that would follow what it holds if its parent didn't give them. */
  huggedSizes: jsonEntry('huggedSizes', 'format', z.array(z.enum(['primary', 'counter']))),
  /** How thick each stroke is and where it runs, where they aren't all like the first. */
  strokeShapes: jsonEntry(
    'strokeShapes',
    'format',
    z.array(z.object({ weight: z.number().min(0), align: z.enum(['INSIDE', 'CENTER', 'OUTSIDE']) })),
  ),
  /** A row or column that stretches all that it holds; files say that of each layer in it. */
  stretchesChildren: jsonEntry('stretchesChildren', 'format', z.literal(true)),
  nodeType: textEntry('nodeType', 'format', ['COMPONENT_SET']),
  /** What an instance changes of these fields of a layer in it. */
  overriddenFields: jsonEntry('overriddenFields', 'format', z.array(text)),
  /** Variable ids by field. */
  boundVariables: jsonEntry(
    'boundVariables',
    'format',
    z
      .record(text, z.unknown())
      .transform((fields) =>
        Object.fromEntries(
          Object.entries(fields).filter((entry): entry is [string, string] => typeof entry[1] === 'string'),
        ),
      ),
  ),
  exportSettings: jsonEntry(
    'exportSettings',
    'format',
    z.array(z.object({ scale: z.number().transform(clampExportScale), format: z.enum(EXPORT_FORMATS) })),
  ),
  textPathBox: jsonEntry(
    'textPathBox',
    'format',
    z.object({ x: z.number(), y: z.number(), width: z.number().positive(), height: z.number().positive() }),
  ),
  /** A grid that was made here, and the cells that a child takes in one. */
  gridLayout: jsonEntry(
    'gridLayout',
    'format',
    z.object({
      grid: z
        .object({ columns: gridTracks, rows: gridTracks, columnGap: z.number(), rowGap: z.number() })
        .exactOptional(),
      position: z
        .object({ column: z.int(), row: z.int(), columnSpan: z.int().min(1), rowSpan: z.int().min(1) })
        .exactOptional(),
    }),
  ),
  librarySource: jsonEntry(
    'librarySource',
    'bookkeeping',
    z.object({
      identity: z.object({ libraryId: text, assetKey: text, revisionId: text }),
      sourceNodeId: text.nullable().catch(null),
      readOnly: isTrue,
    }),
  ),
  /** On the document's root, like the comments. */
  enabledLibraries: jsonEntry(
    'enabledLibraries',
    'bookkeeping',
    listOfValid(z.object({ libraryId: text, revisionId: text, enabled: isTrue })),
  ),
  sourceLibraryPublication: jsonEntry(
    'sourceLibraryPublication',
    'bookkeeping',
    z.object({ libraryId: text, revisionId: text, name: text, catalogSource: text.exactOptional() }),
  ),
  /** On a component that is only there for the instances of a deleted one. */
  standIn: jsonEntry('standIn', 'bookkeeping', z.literal(true)),
  comments: jsonEntry('comments', 'bookkeeping', listOfValid(commentThread)),
  /** How a variable reads as a design token: its unit, and CSS expressions by mode. */
  token: jsonEntry(
    'token',
    'format',
    z.object({
      unit: z.enum(['none', 'px', 'rem', '%', 'ms', 's', 'deg']).exactOptional(),
      expressions: z.record(text, z.object({ css: cssValue, resolved: z.number() })).exactOptional(),
    }),
  ),
  /** When each mode of a collection holds, by mode id. */
  modeConditions: jsonEntry('modeConditions', 'format', z.record(text, cssValue)),
  modeAttribute: jsonEntry('modeAttribute', 'format', modeAttributeName),
  /** In which mode a collection was left, by its place among them. Absent for the default one. */
  shownMode: jsonEntry('shownMode', 'bookkeeping', z.int().min(0)),
  /** A colour of a fill or stroke as it was picked, one entry for each such paint. */
  okhcl: jsonEntry(
    'okhcl',
    'content',
    z.object({
      version: z.literal(1),
      kind: z.enum(['fill', 'stroke']),
      index: z.number(),
      color: z.object({ h: z.number(), c: z.number(), l: z.number(), a: ifValid(z.number()) }),
    }),
  ),
  behaviour: jsonEntry('behaviour', 'content', componentBehaviour),
  /** The name of the icon that a node was made from, and a fingerprint of its picture. */
  icon: jsonEntry(
    'icon',
    'content',
    z.object({
      name: text.regex(/^[a-z\d]+(-[a-z\d]+)*:[a-z\d]+([-_][a-z\d]+)*$/),
      glyph: text.exactOptional(),
    }),
  ),
  /** The paints that take an icon's colour. */
  iconTint: jsonEntry('iconTint', 'content', z.array(z.enum(['fill', 'stroke'])).min(1)),
  shader: jsonEntry('shader', 'content', shaderEntry),
};

export function clampExportScale(scale: number): number {
  return clamp(scale, 0.01, 1024);
}

/** Whether a collection can say its mode in an attribute of this name. */
export function isModeAttributeName(name: string): boolean {
  return modeAttributeName.safeParse(name).data === name;
}

export type GridLayoutEntry = NonNullable<ReturnType<typeof NodeMetadataKeys.gridLayout.decode>>;
