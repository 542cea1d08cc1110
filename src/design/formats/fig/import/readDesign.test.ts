/*
 * Builds small files from records and shows which of them are refused, which are mended, and where
 * the limits lie. Too many layers, too much depth and bad numbers already make `readDesign` throw,
 * whereas costly vectors are refused only by `checkVectors`, which `checkFile` runs on the graph
 * that was read. Layers in the records start at id 2, as 1 is the page that holds them.
 */
import { expect, test } from 'vitest';
import { designLimits, SceneGraph } from '#design/scene';
import { solid } from '#design/scene/testing';
import { createVectorFromNetwork } from '../../svg/vectors/createVectorFromNetwork';
import { pathDataToVectorNetwork } from '../../svg/vectors/pathDataToVectorNetwork';
import { createFigFile } from '../../testing/createFigFile';
import { createFigRecords, guid, layer } from '../../testing/createFigRecords';
import { readFigFragment } from '../clipboard/readFigFragment';
import type * as Fig from '../schema/FigRecords';
import { encodeVectorNetworkBlob } from '../writing/look/encodeVectorNetwork';
import { checkDesignLimits } from './checkDesignLimits';
import { checkVectors } from './checkVectors';
import { readDesign } from './readDesign';

/** Components that each show the next one many times. */
function unfolding(levels: number, times: number): Fig.NodeChange[] {
  return Array.from({ length: levels }, (_, level) => {
    // Ids lie 100 apart, so a component has room for up to 99 instances before they run into the
    // next one.
    const id = 100 + level * 100;
    const symbolData = { symbolID: guid(id + 100) };
    const shown = Array.from({ length: times }, (_, k) => layer('INSTANCE', id + 1 + k, id, { symbolData }));
    // The last component stays empty, since the one it would show doesn't exist. With 12 levels of
    // 20 that makes 232 records, yet the first component unfolds to 20 to the power of 11
    // innermost layers.
    return [layer('SYMBOL', id, 1), ...(level === levels - 1 ? [] : shown)];
  }).flat();
}

/** Frames in frames. */
const nested = (depth: number) => Array.from({ length: depth }, (_, k) => layer('FRAME', k + 2, k + 1));

// With 9 levels of 3 no component is too large alone: the first unfolds to 3 + 9 + ... + 6561 =
// 9840 layers. Only with the 3279 of the second does the sum pass 10,000, so the count has to run
// across components.
test.each<[string, Fig.NodeChange[], string]>([
  ['without pages', createFigRecords().slice(0, 1), 'В дизайне нет страниц.'],
  ['of billions of layers', createFigRecords(...unfolding(12, 20)), 'больше 10 000 слоёв после раскрытия компонентов'],
  ['of many large components', createFigRecords(...unfolding(9, 3)), 'больше 10 000 слоёв после раскрытия компонентов'],
  ['nested too deep', createFigRecords(...nested(64)), 'Вложенность дизайна превышает 64 уровня.'],
  ['nested without end', createFigRecords(...nested(5000)), 'Вложенность дизайна превышает 64 уровня.'],
  ['without numbers', createFigRecords(layer('FRAME', 2, 1, { opacity: Number.NaN })), 'некорректные координаты'],
])('a file %s is refused', (_, records, message) => {
  expect(() => readDesign(createFigFile(records))).toThrow(message);
});

test('places and sizes that another program couldn’t work out count as unsaid', () => {
  const size = { x: Number.NaN, y: Number.NaN };
  // Only the shift, `m02` and `m12`, is unknown; the rest leaves the layer as it is.
  const transform = { m00: 1, m01: 0, m02: Number.NaN, m10: 0, m11: 1, m12: Number.NaN };
  // Aimed at layer 3 as the instance shows it, whose own record has a good size to fall back on.
  const derivedSymbolData = [{ guidPath: { guids: [guid(3)] }, size, transform }];
  const records = createFigRecords(
    layer('SYMBOL', 2, 1),
    layer('FRAME', 3, 2, { name: 'Box', size: { x: 30, y: 20 } }),
    layer('INSTANCE', 4, 1, { symbolData: { symbolID: guid(2) }, derivedSymbolData }),
    layer('FRAME', 5, 1, { name: 'Box', size: { x: 30, y: 20 }, transform }),
  );
  const { graph } = readDesign(createFigFile(records));
  // Three of them: the one in the component, its copy in the instance, and the one directly on the
  // page.
  const boxes = [...graph.getAllNodes()].filter(({ name }) => name === 'Box');
  expect(boxes).toMatchObject(Array(3).fill({ x: 0, y: 0, width: 30, height: 20 }));
});

const solidPaint = { type: 'SOLID', color: { r: 0, g: 0, b: 0, a: 1 }, opacity: 1, visible: true } as const;

/** A file that shows the same scribble so many times. `tangent` bends both ends of each line. */
function scribbles(count: number, points: number, fields: Parameters<typeof layer>[3], tangent = { x: 0, y: 0 }) {
  // Neither factor shares a divisor with 500, so points repeat only after 500 steps. They begin
  // (0, 0), (379, 211), (258, 422), and the long jumps make the lines cross each other.
  const vertices = Array.from({ length: points }, (_, k) => ({ x: (k * 379) % 500, y: (k * 211) % 500 }));
  // Each point is joined to the next: 1300 points give 1299 lines.
  const segments = vertices
    .slice(1)
    .map((_, start) => ({ start, end: start + 1, tangentStart: tangent, tangentEnd: tangent }));
  const scribble = encodeVectorNetworkBlob({ vertices, segments, regions: [] }, () => 0);
  const size = { x: 500, y: 500 };
  const look = { size, strokePaints: [solidPaint], vectorData: { vectorNetworkBlob: 0, normalizedSize: size } };
  // All vectors name the same blob, which is why thousands of copies hardly add to the file.
  // `fields` comes last and can replace any part of the look.
  const vectors = Array.from({ length: count }, (_, k) => layer('VECTOR', k + 2, 1, { ...look, ...fields }));
  return createFigFile(createFigRecords(...vectors), {}, [scribble]);
}

const tooComplex = 'Рисунок такой сложный';
const checkFile = (file: Uint8Array) => checkVectors(readDesign(file).graph);

// Different limits stop these. A round corner counts as 10 looks, so 2000 copies of 1299 lines
// need at least 25,980,000 of the 5,000,000 allowed. Without round corners they need 2,598,000,
// and it is the estimated painting time that refuses them.
test.each<[what: string, points: number, fields: Parameters<typeof layer>[3], harmless: number]>([
  ['round corners', 1300, { cornerRadius: 20 }, 1],
  ['tangled lines', 1300, { strokeWeight: 1 }, 10],
  ['wide lines all over the canvas', 30, { strokeWeight: 40 }, 50],
])('a little file whose %s would hold the page for minutes is refused', (_, points, fields, harmless) => {
  expect(() => checkFile(scribbles(harmless, points, fields))).not.toThrow();
  expect(() => checkFile(scribbles(2000, points, fields))).toThrow(tooComplex);
});

test('a little file whose curves turn back on themselves would hold the page for seconds, and is refused', () => {
  // Ten copies with the same stroke pass above when their lines are straight, so the bend alone
  // makes the difference.
  expect(() => checkFile(scribbles(10, 1300, { strokeWeight: 1 }, { x: 1, y: 2 }))).toThrow(tooComplex);
});

test('a shape that reaches a thousand screens beyond its frame takes no longer to paint than one that fills it', () => {
  const graph = new SceneGraph();
  const frame = graph.createNode('FRAME', graph.getPages()[0].id, { width: 1000, height: 600, clipsContent: true });
  // A square with sides of 1,000,000, of which the clipping frame shows 1000 by 600.
  const far = pathDataToVectorNetwork('M-500000-500000h1000000v1000000h-1000000z', 'NONZERO');
  createVectorFromNetwork(graph, frame.id, far, { fills: [solid(0, 0, 0)] });
  expect(() => checkVectors(graph)).not.toThrow();
});

test('a copied piece of billions of layers is refused, too', () => {
  // Pasted records don't come through `readDesign`, so the limit has to hold on this way as well.
  expect(() => readFigFragment(createFigRecords(...unfolding(12, 20)))).toThrow('больше 10 000 слоёв');
});

test('the deepest design that is allowed opens', () => {
  // The 65 nodes are the root, the page and 63 frames. The innermost frame has 64 nodes above it,
  // just what is allowed; one more frame is refused above.
  expect(readDesign(createFigFile(createFigRecords(...nested(63)))).graph.nodes.size).toBe(65);
});

test('names of millions of letters are cut, also those that instances give', () => {
  // 500,000 letters, given once by the component itself and once by an override for the text
  // within it.
  const name = 'a=b, '.repeat(1e5);
  const symbolOverrides = [{ guidPath: { guids: [guid(3)] }, name }];
  const records = createFigRecords(
    layer('SYMBOL', 2, 1, { name }),
    layer('TEXT', 3, 2),
    layer('INSTANCE', 4, 1, { symbolData: { symbolID: guid(2), symbolOverrides } }),
  );
  const names = Array.from(readDesign(createFigFile(records)).graph.getAllNodes(), (node) => node.name.length);
  // Exactly the limit, which shows that a long name is cut and not dropped.
  expect(Math.max(...names)).toBe(designLimits.nameLength);
});

test('of thousands of shadows and fills a layer keeps the top ones, also in instances, and that is said', () => {
  const effects = Array.from({ length: 2000 }, (_, k): Fig.Effect => ({ type: 'DROP_SHADOW', radius: k }));
  // One more than a layer may have.
  const fillPaints = Array<Fig.Paint>(51).fill({ type: 'SOLID' });
  const symbolOverrides = [{ guidPath: { guids: [guid(3)] }, fillPaints }];
  const records = createFigRecords(
    layer('SYMBOL', 2, 1, { effects }),
    layer('RECTANGLE', 3, 2),
    layer('INSTANCE', 4, 1, { symbolData: { symbolID: guid(2), symbolOverrides } }),
  );
  const { graph, warnings } = readDesign(createFigFile(records));
  const nodes = [...graph.getAllNodes()];
  // The last of a list lies on top, so the effect with radius 1999 has to survive, and the first
  // 1950 go.
  expect(nodes.map(({ effects }) => [effects.length, effects.at(-1)?.radius])).toContainEqual([50, 1999]);
  expect(Math.max(...nodes.map(({ fills }) => fills.length))).toBe(50);
  // One warning for the whole design, although several layers lost something.
  expect(warnings).toEqual([expect.stringContaining('Открыты верхние 50')]);
});

test('a design can have 10,000 layers and no more', () => {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  // Root and pages count as layers too, hence the loop asks for the size of the graph instead of
  // counting rectangles. At 10,000 no room is left, which passes only because a new graph doesn't
  // lack its hidden page.
  while (graph.nodes.size < 10_000) graph.createNode('RECTANGLE', page.id);
  expect(() => checkDesignLimits(graph)).not.toThrow();
  graph.createNode('RECTANGLE', page.id);
  expect(() => checkDesignLimits(graph)).toThrow('В дизайне больше 10 000 слоёв.');
});
