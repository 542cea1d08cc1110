/*
 * Pastes the same card again and again between editors and counts what the target holds
 * afterwards. A kit is built with a theme of two modes, two styles and nested components, so that
 * one copied card leans on all of them. Each paste goes either through HTML, as between windows,
 * or through a snapshot, as between tabs. Between pastes the modes are switched, values changed or
 * designs written and read again, to see that what is already there is recognised and not added
 * twice.
 */
import { expect, test } from 'vitest';
import { serializeDesign } from '#design/formats';
import { readDesign } from '#design/formats/testing';
import {
  createSlotProperty,
  type DesignNode,
  markInstanceOverrides,
  SceneGraph,
  type VariableValue,
} from '#design/scene';
import { graphFaults, layerNamed, solid, triangle } from '#design/scene/testing';
import { loadLayoutEngine } from '#design/text';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import type { Editor } from '../core/createEditor';
import { openEditor, settled } from '../testing/testCommands';

// Both are awaited before any test is set up, as the kits hold auto layout and texts that size
// themselves.
await loadLayoutEngine();
loadTestFonts(await loadDrawingLibrary());

const light = { r: 0, g: 0x8b / 255, b: 1 / 3, a: 1 };
const dark = { r: 1, g: 0.9, b: 0.1, a: 0.5 };

/** A card with a text and an instance of a variant, which follow styles and the variables of a theme with two modes. */
function openKit(ink: readonly [VariableValue, VariableValue] = [light, dark]): Editor {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  const theme = graph.createCollection('Theme');
  const darkId = graph.createMode(theme.id, 'Dark') ?? '';
  const add = (name: string, type: 'COLOR' | 'FLOAT', values: readonly [VariableValue, VariableValue]) => {
    const variable = graph.createVariable(name, type, theme.id);
    const valuesByMode = { [theme.defaultModeId]: values[0], [darkId]: values[1] };
    // Replaces the variable just created by one that has a value for each of the two modes.
    graph.addVariable({ ...variable, valuesByMode });
    return variable.id;
  };
  // Uses size and color, which are declared further down. That works because it is first called
  // after they are set.
  const follow = ({ id }: DesignNode) => {
    graph.bindVariable(id, 'fontSize', size);
    graph.bindVariable(id, 'fills/0/color', color);
  };
  const [color, size] = [add('Ink', 'COLOR', ink), add('Size', 'FLOAT', [14, 28.3])];
  const hidden = graph.addPage('Styles');
  graph.updateNode(hidden.id, { internalOnly: true });
  const words = { fontFamily: 'Inter', fontSize: 14, fills: [solid(0, 0, 0)] };
  for (const kind of ['TEXT', 'FILL'] as const) {
    const style = graph.createNode('TEXT', hidden.id, { ...words, name: kind, sharedStyleType: kind });
    // Layers name their style by this source id, not by the node's id, so textStyleId 'TEXT' finds
    // the style made for that kind.
    graph.restoreNodeProperties(style.id, { source: { ...style.source, id: kind } }, []);
    follow(style);
  }
  const text = { ...words, text: 'Word', textAutoResize: 'WIDTH_AND_HEIGHT', textStyleId: 'TEXT' } as const;
  const row = { layoutMode: 'HORIZONTAL', primaryAxisSizing: 'HUG', counterAxisSizing: 'HUG' } as const;
  const component = graph.createNode('COMPONENT', page.id, { name: 'Chip', x: 500, ...row });
  graph.createNode('VECTOR', component.id, { vectorNetwork: triangle, width: 40, height: 40, fills: [solid(0, 0, 0)] });
  createSlotProperty(graph, graph.createNode('FRAME', component.id, { name: 'Slot' }).id, 'slot');
  // Mark sits in Chip as an instance and isn't in the card directly, so a copy of the card has to
  // reach it through Chip. Its text follows no style and no variable.
  const mark = graph.createNode('COMPONENT', page.id, { name: 'Mark', x: 700 });
  graph.createNode('TEXT', mark.id, { ...words, name: 'Letter', text: 'A' });
  const ownMark = graph.createInstance(mark.id, component.id)?.id ?? '';
  // What an instance has of its own may be what its component says, too.
  markInstanceOverrides(graph, layerNamed(graph, ownMark, 'Letter').id, ['fontSize']);
  const card = graph.createNode('FRAME', page.id, { name: 'Card', width: 300, height: 200 });
  for (const { id } of [component, card])
    follow(graph.createNode('TEXT', id, { ...text, name: 'Words', fillStyleId: 'FILL' }));
  graph.createInstance(component.id, card.id, { y: 100 });
  const editor = openEditor(graph);
  editor.refreshVariables({ variables: [size] });
  // Makes Chip a set of two variants, so with Mark there are three components.
  editor.addVariant(component.id);
  return editor;
}

async function pasteCard(from: Editor, to: Editor, where: string): Promise<DesignNode> {
  from.select([layerNamed(from.graph, from.graph.getPages()[0].id, 'Card').id]);
  const { html, snapshot } = await from.prepareCopy();
  // Nothing of the target is selected when the paste begins, so the earlier paste has no say in
  // where this one goes.
  to.clearSelection();
  if (where === 'window') to.pasteFromHTML(html);
  else if (snapshot) to.pasteSnapshot(snapshot);
  await settled();
  expect(graphFaults(to.graph)).toEqual([]);
  // The paste leaves its layers selected, which is how the new card is found among the older ones
  // of the same name.
  return layerNamed(to.graph, [...to.state.selectedIds][0], 'Words');
}

/**
 * Goes through the file format, so that only what is written to a file can help to recognise
 * things later.
 */
async function openAgain({ graph }: Editor): Promise<Editor> {
  const next = openEditor(readDesign(await serializeDesign(graph)).graph);
  next.resumeModes();
  return next;
}

/**
 * With two modes this switches back and forth between them.
 */
function showOtherMode({ graph, getCollections, setActiveMode }: Editor): void {
  for (const { id, modes } of getCollections())
    setActiveMode(id, modes.find(({ modeId }) => modeId !== graph.getActiveModeId(id))?.modeId ?? '');
}

function countKinds({ graph }: Editor) {
  const nodes = [...graph.getAllNodes()];
  const styles = nodes.filter(({ sharedStyleType }) => sharedStyleType);
  const components = nodes.filter(({ type }) => type === 'COMPONENT');
  // The order is collections, variables, styles, components; the expected lists below rely on it.
  return [graph.variableCollections.size, graph.variables.size, styles.length, components.length];
}

const colorOf = ({ graph }: Editor, { id, boundVariables }: DesignNode) =>
  graph.resolveColorVariableForNode(id, boundVariables['fills/0/color']);

test.each(['window', 'tab'])(
  'what is pasted again and again in another %s brings its variables, styles and components once',
  async (where) => {
    let [source, target] = [openKit(), openEditor(new SceneGraph())];
    const first = await pasteCard(source, target, where);
    // The theme, its Ink and Size, the two styles, and the two Chips with Mark.
    const once = [1, 2, 2, 3];
    expect(countKinds(target)).toEqual(once);
    showOtherMode(target);
    const second = await pasteCard(source, target, where);
    // The source still shows its first mode, yet both texts must have the values of the second:
    // the earlier one follows the switch, and the later one takes the mode of the design it comes
    // into.
    expect([first, second].map((text) => [text.fontSize, colorOf(target, text)])).toEqual(
      Array(2).fill([expect.closeTo(28.3), expect.objectContaining({ g: expect.closeTo(0.9) })]),
    );
    target = await openAgain(target);
    await pasteCard(source, target, where);
    source = await openAgain(source);
    // Which mode the source shows must not make its theme count as another one.
    showOtherMode(source);
    await pasteCard(source, target, where);
    expect(countKinds(target)).toEqual(once);

    // What has changed comes once more, and no oftener.
    const [{ defaultModeId, variableIds }] = source.getCollections();
    // One changed value is enough to make the theme a different one.
    source.updateVariableValue(variableIds[0], defaultModeId, { r: 1, g: 0, b: 0, a: 1 });
    await pasteCard(source, target, where);
    const twice = countKinds(target);
    // The theme comes again with both variables, and so do the styles and the two Chips that
    // follow it. Mark doesn't depend on it and is shared, which makes 3 + 2 = 5 components.
    expect(twice).toEqual([2, 4, 4, 5]);
    showOtherMode(target);
    await pasteCard(source, target, where);
    target = await openAgain(target);
    await pasteCard(source, target, where);
    expect(countKinds(target)).toEqual(twice);
  },
);

test('another collection of the same name stays apart, and all colours stay as they are', async () => {
  // The target has the same names with the values of its modes swapped. The source is switched to
  // its second mode, so what is pasted must stay dark.
  const [source, target] = [openKit(), openKit([dark, light])];
  showOtherMode(source);
  const own = layerNamed(target.graph, layerNamed(target.graph, target.graph.rootId, 'Card').id, 'Words');
  const before = colorOf(target, own);
  // The first round brings the second collection; the later ones must find it again.
  for (let round = 0; round < 3; round++) {
    const text = await pasteCard(source, target, 'tab');
    expect([colorOf(target, text), colorOf(target, own)]).toEqual([dark, before]);
    expect(target.getCollections()).toHaveLength(2);
  }
});

test('a design that holds one collection several times can be pasted from and into, without more of them', async () => {
  const [kit, full] = [openKit(), openKit()];
  const { graph } = full;
  const [{ id }] = full.getCollections();
  const card = layerNamed(graph, graph.getPages()[0].id, 'Card');
  // Four more collections named Theme, each with an Ink but no Size, and each used by a text in
  // the card. Every second one shows its Dark mode.
  for (let k = 0; k < 4; k++) {
    const copy = graph.createCollection('Theme');
    const modes = [copy.defaultModeId, graph.createMode(copy.id, 'Dark') ?? ''];
    const text = graph.createNode('TEXT', card.id, { fills: [solid(0, 0, 0)] });
    const ink = graph.createVariable('Ink', 'COLOR', copy.id);
    graph.addVariable({ ...ink, valuesByMode: { [modes[0]]: light, [modes[1]]: dark } });
    graph.bindVariable(text.id, 'fills/0/color', ink.id);
    if (k % 2) graph.setActiveMode(copy.id, modes[1]);
  }
  showOtherMode(kit);
  for (const where of ['tab', 'window']) {
    await pasteCard(kit, full, where);
    await pasteCard(full, kit, where);
    // The five stay five, and pasted into the other design they all find its one theme.
    expect([full, kit].map((each) => each.getCollections().length)).toEqual([5, 1]);
  }
  // Two pastes went into this design, so two undos take them back. The collection it began with
  // must still have Ink and Size.
  full.undoAction();
  full.undoAction();
  expect(full.getCollection(id)?.variableIds).toHaveLength(2);
});
