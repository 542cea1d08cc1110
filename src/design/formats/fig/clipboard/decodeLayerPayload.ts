import { z } from 'zod';
import { base64ToBytes } from '#basics';
import {
  createDesignNode,
  createInstanceOverrides,
  type DesignNode,
  designNodeTypes,
  formatSchemaIssues,
  parseInstanceOverrides,
  SceneGraph,
  setOverrideFlag,
} from '#design/scene';
import { inflateBounded } from '../container/inflateBounded';
import { encodeFigMessage } from '../schema/encodeFigMessage';
import { getFigCodec, initFigCodec } from '../schema/figCodec';
import { prepareFigWrite, writeFigRecords } from '../writing/document/writeFigRecords';
import { type FigFragment, leniency, readFigFragment } from './readFigFragment';

export interface LayerPayload extends FigFragment {
  /** What each of the layers lay in, which the design here may have, too. */
  readonly parentIds: readonly (string | null)[];
}

/** Layers as related editors leave them on the clipboard: as JSON in a comment of the HTML. null where there are none. */
export function decodeLayerPayload(html: string): LayerPayload | null {
  // Browsers write signs anew that stand in an attribute.
  const [, packed] = /(?:<|&lt;)!--\(quirefield\)(.*?)\(\/quirefield\)--(?:>|&gt;)/s.exec(html) ?? [];
  if (packed === undefined) return null;
  try {
    const bytes = base64ToBytes(packed.trim(), mostBytes);
    if (!bytes) throw new TypeError('Invalid Base64 string');
    const text = new TextDecoder().decode(unpacked(bytes)).replace(croppedPicture, '$1"STRETCH"');
    const read = payload.safeParse(parseJson(text));
    if (read.success) return designOf(read.data);
    console.warn('Ignoring malformed Quirefield clipboard data:', formatSchemaIssues(read.error.issues));
  } catch (failure) {
    console.warn('Failed to parse Quirefield clipboard data:', failure);
  }
  return null;
}

/** Files have another name for a picture of which a fill shows a part. */
const croppedPicture = /("imageScaleMode"\s*:\s*)"CROP"/g;

const mostBytes = 64 * 1024 * 1024;

/** Some are written without compression. */
function unpacked(bytes: Uint8Array): Uint8Array {
  try {
    return inflateBounded(bytes, 4 * mostBytes);
  } catch {
    return bytes;
  }
}

function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

const byte = z.int().min(0).max(255);
const geometry = z.array(
  z.looseObject({
    windingRule: z.enum(['NONZERO', 'EVENODD']),
    commandsBlob: z.record(z.string(), byte).transform((bytes) => Uint8Array.from(Object.values(bytes))),
  }),
);
const layer = z.looseObject({
  id: z.string(),
  type: z.enum(designNodeTypes),
  x: z.number().default(0),
  y: z.number().default(0),
  overrides: z.record(z.string(), z.unknown()).optional(),
  instanceOverrides: z.unknown().optional(),
  textPicture: z.string().nullish(),
  fillGeometry: geometry.default([]),
  strokeGeometry: geometry.default([]),
  get children() {
    return z.array(layer).optional();
  },
});
const payload = z.object({
  format: z.literal('quirefield/v1'),
  nodes: z.array(layer),
  images: z.record(z.string(), z.unknown()).default({}),
});

type Layer = z.infer<typeof layer>;

/** Fields of any content come the way of a saved file, which takes only what belongs into a design. */
function designOf({ nodes, images }: z.infer<typeof payload>): LayerPayload {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  const add = (each: Layer, parentId: string): void => {
    if (graph.getNode(each.id)) throw new Error(`Duplicate clipboard layer ${each.id}`);
    graph.createNodeWithId(each.id, each.type, parentId, fieldsOf(each));
    for (const child of each.children ?? []) add(child, each.id);
  };
  for (const each of nodes) add(each, page.id);
  for (const { id, type } of [...graph.getAllNodes()])
    if (type === 'INSTANCE' && !graph.getMainComponent(id)) graph.detachInstance(id);
  const state = prepareFigWrite(graph);
  const records = [...writeFigRecords(state)];
  // What no file can hold would keep the whole design from being saved.
  initFigCodec();
  encodeFigMessage(getFigCodec(), { type: 'NODE_CHANGES', nodeChanges: records });
  const pictures = Object.entries(images).flatMap(([hash, text]) => {
    const bytes = base64ToBytes(text, mostBytes);
    return bytes ? [[hash, bytes] as const] : [];
  });
  const parentIds = nodes.map(({ parentId }) => (typeof parentId === 'string' ? parentId : null));
  return { ...readFigFragment(records, state.context.blobs, { images: pictures, ...leniency }), parentIds };
}

function fieldsOf({ id, overrides = {}, instanceOverrides, ...record }: Layer): Partial<DesignNode> {
  const kept = Object.entries(record).filter(([field, value]) => !ownFields.has(field) && isAlike(field, value));
  const changed =
    instanceOverrides === undefined ? createInstanceOverrides() : parseInstanceOverrides(instanceOverrides);
  // A field of a layer inside is named by the layer's id and a colon.
  if (instanceOverrides === undefined)
    for (const [name, value] of Object.entries(overrides)) {
      const end = name.lastIndexOf(':');
      setOverrideFlag(changed, id, end < 0 ? id : name.slice(0, end), name.slice(end + 1), value);
    }
  return { ...Object.fromEntries(kept), instanceOverrides: changed };
}

const blank = createDesignNode(() => '', 'FRAME');

/** What the place in the design gives a layer, and what is worked out from the rest. */
const ownFields: ReadonlySet<string> = new Set([
  'type',
  'parentId',
  'childIds',
  'children',
  'source',
  'textPicture',
  'derivedLayout',
  'derivedTextGlyphs',
]);

function isAlike(field: string, value: unknown): boolean {
  if (!(field in blank)) return false;
  const usual: unknown = Reflect.get(blank, field);
  return (
    usual === null || (typeof value === typeof usual && value !== null && Array.isArray(value) === Array.isArray(usual))
  );
}
