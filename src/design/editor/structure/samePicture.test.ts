/*
 * Draws a small scene before and after a step of the editor and expects the same pixels, also once
 * everything is undone, redone, or saved and opened again. `looks` pairs a layer with the steps
 * that keep its picture, `steps` says how these are done, and each pair becomes a test of its own.
 * A step works on the selection that `openScene` leaves behind, so it has to run on a freshly
 * opened scene.
 */
import { beforeAll, expect, test } from 'vitest';
import { serializeDesign } from '#design/formats';
import { readDesign } from '#design/formats/testing';
import { type DesignNode, type DesignNodeType, type Effect, type Paint, SceneGraph } from '#design/scene';
import { solid, stroke } from '#design/scene/testing';
import { loadLayoutEngine } from '#design/text';
import { drawPixels } from '#platform/drawing/testing';
import type { Editor } from '../core/createEditor';
import { createTestRenderer } from '../testing/createTestRenderer';
import { openEditor, settled } from '../testing/testCommands';

const renderer = await createTestRenderer();
beforeAll(loadLayoutEngine);

interface Layer extends Partial<Omit<DesignNode, 'type'>> {
  readonly type?: DesignNodeType;
  readonly children?: readonly Layer[];
}

/**
 * The steps share one signature, and their keys are also the names that `looks` refers to and that
 * the tests are called by.
 */
const steps = {
  ungroup: (editor) => editor.unframeSelection(),
  flatten: (editor) => editor.flattenSelected(),
  join(editor) {
    const beside = editor.graph.getChildren(editor.state.currentPageId).filter(({ name }) => name === 'Beside');
    editor.select([...editor.state.selectedIds, ...beside.map(({ id }) => id)]);
    editor.booleanOperationSelected('UNION');
  },
  frame: (editor) => editor.frameSelection(),
  'frame and unframe'(editor) {
    editor.frameSelection();
    editor.unframeSelection();
  },
  'lay out'(editor) {
    // A frame is told to lay out its own layers, while anything else gets a new auto layout around
    // it.
    const [{ type, id }] = editor.getSelectedNodes();
    if (type === 'FRAME') editor.arrangeInLine([id], 'HORIZONTAL');
    else editor.wrapInAutoLayout();
  },
} satisfies Record<string, (editor: Editor) => void>;
type Step = keyof typeof steps;

const anyStep = Object.keys(steps) as Step[];
const except = (...others: readonly Step[]) => anyStep.filter((step) => !others.includes(step));

const red = [solid(1, 0, 0)];
const black = [solid(0, 0, 0)];
const dot: Layer = { type: 'ELLIPSE', x: 10, y: 10, width: 30, height: 30, fills: red };
const group = (...children: readonly Layer[]): Layer => ({ type: 'GROUP', width: 50, height: 50, children });
const frame = (...children: readonly Layer[]): Layer => ({ ...group(...children), type: 'FRAME', clipsContent: true });
/**
 * The area is used twice, for the black rectangle inside and for the group around it, so both have
 * the same size.
 */
const mask = (area: Layer): Layer => ({
  ...group({ fills: black, ...area }),
  ...area,
  isMask: true,
  maskType: 'VECTOR',
});
const whole = { width: 50, height: 50 };
/**
 * The dot reaches from 10 to 40, so an area that ends at 25 cuts off its right half.
 */
const left = { width: 25, height: 50 };
const shadow: Effect = {
  type: 'DROP_SHADOW',
  color: solid(0, 0, 1).color,
  offset: { x: 8, y: 0 },
  radius: 0,
  spread: 0,
  visible: true,
};
const gradient: Paint = {
  ...solid(1, 0, 0),
  type: 'GRADIENT_LINEAR',
  gradientTransform: { m00: 1, m01: 0, m02: 0, m10: 0, m11: 1, m12: 0 },
  gradientStops: [0, 1].map((position) => ({ position, color: { r: 1 - position, g: 0, b: position, a: 1 } })),
};
/**
 * Being 20 by 30, turned and mirrored, it gives away a shadow that is handed on from the group
 * without being turned back.
 */
const turned: Layer = { ...dot, type: 'RECTANGLE', rotation: 90, flipY: true, width: 20 };

/** Layers, and the steps that leave the picture as it is. */
const looks: Record<string, readonly [Layer, readonly Step[]]> = {
  'in the area of its drawing': [group(mask(whole), group(dot)), anyStep],
  'cut by a mask': [group(mask(left), group(dot)), except('ungroup')],
  'cut by its frame': [frame({ ...dot, x: 30 }), except('ungroup')],
  'that holds a mask': [frame({ ...left, fills: black, isMask: true }, dot), except('ungroup')],
  'in an unseen box': [group(whole, dot), anyStep],
  'with a border of its own in the area of its drawing': [
    group(mask(whole), { ...dot, strokes: [{ ...stroke(4), dashPattern: [] }] }),
    except('join'),
  ],
  faint: [{ ...group(dot), opacity: 0.3 }, except('join')],
  'with a shadow': [{ ...group(turned), effects: [shadow] }, except('join')],
  blurred: [{ ...group(dot), effects: [{ ...shadow, type: 'LAYER_BLUR', radius: 8 }] }, except('join')],
  hidden: [{ ...group(dot), visible: false }, except('join')],
  'that mixes with the ground': [{ ...group(dot), blendMode: 'DIFFERENCE' }, except('join')],
  'that cuts others': [{ ...group(dot), isMask: true }, except('join', 'frame', 'frame and unframe', 'lay out')],
  'with a gradient': [group({ ...dot, type: 'STAR', fills: [gradient] }), except('join')],
};

/** The layer on a striped ground, with one beside it and one that lies over all. */
function openScene(layer: Layer): Editor {
  const graph = new SceneGraph();
  const add = (parentId: string, { type = 'RECTANGLE', children = [], ...fields }: Layer): string => {
    const { id } = graph.createNode(type, parentId, fields);
    for (const child of children) add(id, child);
    return id;
  };
  const pageId = graph.getPages()[0].id;
  add(pageId, { width: 120, height: 70, fills: [solid(1, 1, 1)] });
  add(pageId, { y: 30, width: 120, height: 10, fills: [solid(0, 1, 0)] });
  // The place comes after the layer's own fields and wins over them, so the looks needn't say
  // where they lie.
  const id = add(pageId, { ...layer, x: 10, y: 10 });
  add(pageId, { name: 'Beside', x: 70, y: 20, width: 20, height: 20, fills: red });
  add(pageId, { x: 0, y: 60, width: 120, height: 10, fills: [solid(1, 1, 0)] });
  const editor = openEditor(graph);
  editor.select([id]);
  return editor;
}

function draw(graph: SceneGraph): Uint8Array {
  const [page] = graph.getPages();
  return drawPixels(renderer.drawing, 120, 70, (canvas) => renderer.renderSceneToCanvas(canvas, graph, page.id)).bytes;
}

/** How many pixels anybody sees to differ. */
function difference(one: Uint8Array, other: Uint8Array): number {
  // One channel is enough to count a pixel, but it must be off by more than 64 of 255: 200 against
  // 140 passes, against 130 it counts. Slight changes along smoothed edges are let through this
  // way.
  const isOther = (_: unknown, pixel: number) =>
    [0, 1, 2, 3].some((channel) => Math.abs(one[pixel * 4 + channel] - other[pixel * 4 + channel]) > 64);
  return Array.from({ length: one.length / 4 }, isOther).filter(Boolean).length;
}

const cases = Object.entries(looks).flatMap(([look, [layer, kept]]) => kept.map((step) => ({ look, layer, step })));

test.each(cases)('$step leaves the picture as it is: a layer $look', async ({ layer, step }) => {
  const editor = openScene(layer);
  await settled();
  const { graph, undo } = editor;
  const before = draw(graph);
  steps[step](editor);
  await settled();
  // A step that did nothing would keep the picture, too, so it has to leave something to undo.
  const count = undo.undoStack.length;
  expect(count).toBeGreaterThan(0);
  const after = difference(before, draw(graph));
  // Undoing goes on to the very beginning, as a step like framing and unframing runs two commands.
  while (undo.canUndo) editor.undoAction();
  const undone = difference(before, draw(graph));
  while (undo.canRedo) editor.redoAction();
  const redone = difference(before, draw(graph));
  const opened = difference(before, draw(readDesign(await serializeDesign(graph)).graph));
  // Compared as one object, a failure shows at once which of the four pictures is off.
  expect({ after, undone, redone, opened }).toEqual({ after: 0, undone: 0, redone: 0, opened: 0 });
  editor.dispose();
});
