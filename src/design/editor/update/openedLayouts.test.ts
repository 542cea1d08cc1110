/*
 * Checks that layouts behave the same in a design just made and in one that was serialized and
 * read again, and that an opened design measures no text needlessly. A generated design with many
 * nested layouts is built, saved and opened; both editors then go through the same changes, and
 * the boxes of all visible layers are compared. Two smaller checks put a counting measurer in
 * place of the real one and expect no calls.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { serializeDesign } from '#design/formats';
import { readDesign } from '#design/formats/testing';
import { exportTextShaping } from '#design/render';
import { type DesignNode, type NodeChanges, SceneGraph, sizingModeChange } from '#design/scene';
import { solid } from '#design/scene/testing';
import { loadLayoutEngine, withTextMeasurer } from '#design/text';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import { createChance } from '#platform/testing';
import type { Editor } from '../core/createEditor';
import { openEditor, settled } from '../testing/testCommands';

// Both have to be there before the first test, since making the design already lays out rows and
// sets texts.
beforeAll(async () => {
  await loadLayoutEngine();
  loadTestFonts(await loadDrawingLibrary());
});

const count = 150;
const words = ['Да', 'Входящие письма', 'Очень длинная строка, которая не помещается'];

/** Rows and columns of buttons, texts and pictures, made as people make them. Every third one is a component that another page shows. */
async function makeDesign(): Promise<Editor> {
  // All picks come from one chance, so adding or moving a call of `pick` or `is` changes the
  // design from there on.
  const editor = openEditor(new SceneGraph());
  const { graph } = editor;
  const { pick, is } = createChance(5);
  const update = (id: string, changes: NodeChanges) => editor.updateNodeWithUndo(id, changes);
  const fill = (id: string, axis: 'HORIZONTAL' | 'VERTICAL') => {
    const layer = graph.getNode(id);
    if (layer) update(id, sizingModeChange(graph, layer, axis, 'FILL'));
  };
  // Gives the frame its layout before its layers, so each of them is added to a row or column that
  // is already laid out. A frame of depth 1 gets three layers, one of depth 0 a single one.
  const addFrame = (name: string, parentId: string | undefined, isHugging: boolean, depth: number, x = 0): string => {
    const id = editor.createShape('FRAME', x, 0, pick([200, 300]), pick([60, 120]), parentId);
    const sizing = isHugging ? 'HUG' : 'FIXED';
    const layoutMode = pick(['HORIZONTAL', 'VERTICAL'] as const);
    const [itemSpacing, paddingLeft] = [pick([0, 8]), pick([0, 12])];
    const sizes = { primaryAxisSizing: sizing, counterAxisSizing: sizing } as const;
    update(id, { name, layoutMode, ...sizes, itemSpacing, paddingLeft, fills: [solid(0.8, 0.8, 0.9)] });
    for (const part of ['a', 'b', 'c'].slice(0, depth ? 3 : 1)) addLayer(name + part, id, depth);
    return id;
  };
  // Calls `addFrame` for a button with one depth less. At depth 0 only texts and pictures can be
  // picked, which ends the recursion. Names grow with the path: the first layer of frame 12 is
  // 12a, and the first one in that is 12aa.
  const addLayer = (name: string, parentId: string, depth: number) => {
    const kind = pick(depth ? ['button', 'button', 'text', 'picture'] : ['text', 'picture']);
    let id: string;
    if (kind === 'button') id = addFrame(name, parentId, is(0.7), depth - 1);
    else {
      id = editor.createShape(kind === 'text' ? 'TEXT' : 'RECTANGLE', 0, 0, pick([30, 60]), 20, parentId);
      update(id, { name });
      if (kind === 'text') update(id, { fontSize: 14, textAutoResize: 'WIDTH_AND_HEIGHT', text: pick(words) });
    }
    if (is(0.5)) fill(id, 'HORIZONTAL');
    if (is(0.2)) fill(id, 'VERTICAL');
  };
  const screens = graph.addPage('Screens').id;
  for (let k = 0; k < count; k++) {
    const id = editor.recordStep('Make', () => addFrame(`${k}`, undefined, is(0.3), 1, k * 1000));
    // Frames 9, 19, 29 and so on become grids, 15 of the 150. Some of them, such as 9 and 39,
    // become components afterwards.
    if (k % 10 === 9) editor.setLayoutMode(id, 'GRID');
    if (k % 3) continue;
    editor.select([id]);
    editor.createComponentFromSelection();
    // The component is read from the selection, not taken to have the id of the frame it was made
    // from.
    const [componentId] = editor.state.selectedIds;
    graph.createInstance(componentId, screens, { x: k * 1000 });
  }
  await settled();
  return editor;
}

/** One step in each of them. */
async function changeEach(editor: Editor): Promise<void> {
  const { graph } = editor;
  // The comparison needs the same picks in both editors, so each call starts a new chance from the
  // same number.
  const { pick } = createChance(7);
  const [page] = graph.getPages();
  // Only the first page is changed directly. What the instances on the other page show can change
  // only through their components.
  for (const { id } of graph.getChildren(page.id)) {
    const first = graph.getChildren(id)[0];
    const text = graph.flattenTree(id).find(({ node }) => node.type === 'TEXT')?.node;
    const steps = {
      duplicate: () => editor.duplicateSelected(),
      delete: () => editor.deleteSelected(),
      hide: () => editor.toggleNodeVisibility(first.id),
      gap: () => editor.updateNodeWithUndo(id, { itemSpacing: 21 }),
      // Both axes become fixed along with the new width, as a hugging frame would take its size
      // from its layers again.
      width: () =>
        editor.updateNodeWithUndo(id, { width: 410, primaryAxisSizing: 'FIXED', counterAxisSizing: 'FIXED' }),
      // A frame without a text is left as it is.
      word: () => text && editor.updateNodeWithUndo(text.id, { text: 'Совсем другие слова' }),
    };
    // Duplicating and deleting act on the selection; the other steps name their layer.
    editor.select([first.id]);
    steps[pick(Object.keys(steps) as (keyof typeof steps)[])]();
  }
  await settled();
}

/** By name of the outermost frame. */
function boxesOf({ graph }: Editor): Record<string, unknown> {
  // A hidden layer counts as `false`, whatever its size. Numbers are rounded, so that tiny
  // differences after reading a file don't matter.
  const boxes = (node: DesignNode): unknown =>
    node.visible && [
      ...[node.name, node.width, node.height].map((value) => (typeof value === 'number' ? Math.round(value) : value)),
      ...graph.getChildren(node.id).map((child) => [Math.round(child.x), Math.round(child.y), boxes(child)]),
    ];
  const frames = graph.getPages().flatMap((page, k) => graph.getChildren(page.id).map((frame) => [k, frame] as const));
  // The page's index is in the key, so that an instance doesn't replace a component of the same
  // name on another page.
  return Object.fromEntries(frames.map(([k, frame]) => [`${k} ${frame.name}`, boxes(frame)]));
}

test('rows and columns answer a change alike when they are new and when they were saved and opened', async () => {
  const editor = await makeDesign();
  // The shaping of the texts goes into the file, too.
  const file = await serializeDesign(editor.graph, { runtime: await exportTextShaping(editor.graph) });
  const opened = openEditor(readDesign(file).graph);
  await opened.switchPage(opened.graph.getPages()[0].id);
  expect(boxesOf(opened)).toEqual(boxesOf(editor));
  await changeEach(editor);
  await changeEach(opened);
  // Covers both pages, though only the first has been shown in the opened editor so far.
  expect(boxesOf(opened)).toEqual(boxesOf(editor));
  // A page that wasn't shown yet has the change, and keeps it when it is.
  await opened.switchPage(opened.graph.getPages()[1].id);
  expect(boxesOf(opened)).toEqual(boxesOf(editor));
});

test('a component of an opened design that gets a new colour or another place has nothing measured, nor have the layouts that show it', async () => {
  const opened = openEditor(readDesign(await serializeDesign((await makeDesign()).graph)).graph);
  const texts = Array.from(opened.graph.getAllNodes()).filter((node) => node.type === 'TEXT');
  const componentAround = ({ id }: DesignNode) => opened.graph.closest(id, ({ type }) => type === 'COMPONENT');
  const text = texts.find(componentAround);
  // Stands in for the real measurer and counts its calls; both changes have to run within
  // `withTextMeasurer` for that.
  const measure = vi.fn(() => null);
  withTextMeasurer(measure, () => {
    opened.updateNodeWithUndo(text?.id ?? '', { fills: [solid(1, 0, 0)] });
    opened.updateNodeWithUndo((text && componentAround(text)?.id) ?? '', { x: -50 });
  });
  const followers = texts.filter(({ componentId }) => componentId === text?.id);
  // Exactly one text follows the component's, and it has to be red already, though nothing was
  // measured.
  expect(followers.map(({ fills }) => fills[0].color.r)).toEqual([1]);
  expect(measure).not.toHaveBeenCalled();
});

test('a row of an opened design closes up before its fonts have come, and has no text set that stays as it was', async () => {
  const editor = openEditor(new SceneGraph());
  const row = editor.createShape('FRAME', 0, 0, 300, 40);
  const sizing = { primaryAxisSizing: 'HUG', counterAxisSizing: 'HUG' } as const;
  editor.updateNodeWithUndo(row, { layoutMode: 'HORIZONTAL', ...sizing, itemSpacing: 10 });
  const dot = editor.createShape('RECTANGLE', 0, 0, 30, 20, row);
  const label = editor.createShape('TEXT', 0, 0, 10, 10, row);
  editor.updateNodeWithUndo(label, { fontSize: 14, textAutoResize: 'WIDTH_AND_HEIGHT', text: words[1] });
  const width = editor.getNode(label)?.width ?? 0;
  // 30 for the dot and 10 for the gap, plus the label.
  expect(editor.getNode(row)?.width).toBeCloseTo(40 + width);
  const file = await serializeDesign(editor.graph, { runtime: await exportTextShaping(editor.graph) });
  const opened = openEditor(readDesign(file).graph);
  const [openedRow] = opened.graph.getChildren(opened.graph.getPages()[0].id);
  const [openedDot] = opened.graph.getChildren(openedRow.id);
  expect(openedDot.width).toBe(editor.getNode(dot)?.width);
  const measure = vi.fn(() => null);
  withTextMeasurer(measure, () => {
    opened.updateNodeWithUndo(openedRow.id, { itemSpacing: 25 });
    opened.updateNodeWithUndo(openedDot.id, { width: 50 });
  });
  // 50 for the dot and 25 for the gap. The label counts with the width from the file.
  expect(openedRow.width).toBeCloseTo(75 + width);
  expect(measure).not.toHaveBeenCalled();
});
