import { expect, test, vi } from 'vitest';
import { serializeDesign } from '#design/formats';
import { designDifferences, figEditsOnTop, layOutJoined, readDesign } from '#design/formats/testing';
import { exportTextShaping } from '#design/render';
import type { SceneGraph } from '#design/scene';
import { graphFaults } from '#design/scene/testing';
import { installTextMeasurer, loadLayoutEngine, TextPreparation } from '#design/text';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import { type Chance, createChance, unlessRefused } from '#platform/testing';
import { type Choices, createChoices } from './Choices';
import { editingCommands, selectingCommands } from './commands';
import { type Acts, type Call, DesignWalk } from './DesignWalk';
import { isMovedByBoth, isWrappedByBoth, takeFreeOrder } from './takeFreeOrder';

const seed = Number(process.env.WALK_SEED ?? 1);
const pairs = Math.ceil(Number(process.env.WALK_STEPS ?? 100) / 20);

test('whatever two devices do to a design at once, it looks as if one had gone on after the other', {
  timeout: 120_000 + pairs * 20_000,
}, async () => {
  const texts = new TextPreparation(loadTestFonts(await loadDrawingLibrary()));
  installTextMeasurer((text, maxWidth) => texts.measureTextNode(text, maxWidth));
  await loadLayoutEngine();
  const chance = createChance(seed);
  const file = await openedAndSaved();
  const { graph: start } = readDesign(file);
  // What lies in the slots of instances gets records of these names once somebody has changed it.
  const shown = Array.from(start.getAllNodes()).flatMap(({ id, source }) => (source.id === null ? [id] : []));
  const known = new Set([...recordsOf(start), ...shown]);
  let refused = 0;
  for (let pair = 1; pair <= pairs; pair++) {
    const [own, other] = [await workOn(file, chance, 100), await workOn(file, chance, 200)];
    const joined = unlessRefused(() => figEditsOnTop(file, own.file, other.file));
    if (!joined) {
      refused++;
      continue;
    }
    const done = [own, other].map(({ calls }) => calls.map(({ name }) => name).join(', ')).join(' | ');
    const { graph } = readDesign(joined.bytes);
    layOutJoined(graph, joined.frames);
    expect(graphFaults(graph), `WALK_SEED=${seed}, pair ${pair}: ${done}`).toEqual([]);
    const inOrder = await after(file, [...other.calls, ...own.calls]);
    const [inJoined, left] = [graph, inOrder].map(recordsOf);
    // What one has deleted stays if the other one has changed it, and in some designs it matters who was first.
    if ([...known].some((id) => inJoined.has(id) && !left.has(id))) continue;
    if (unlike(await after(file, [...own.calls, ...other.calls]), inOrder).length) continue;
    const versions = [own, other].map((each) => readDesign(each.file).graph);
    // Who mirrors what is mirrored already takes that back, which nobody wanted.
    if ([own, other].every(({ calls }) => calls.some(({ name }) => name === 'flipNodes'))) continue;
    if (isMovedByBoth(graph, inOrder, start, versions) || isWrappedByBoth(start, versions)) continue;
    // Copies of what has grown meanwhile have other names, by which later steps no longer find them.
    const made = new Set(versions.flatMap((version) => [...recordsOf(version)]));
    if ([...left].some((id) => !made.has(id) && !known.has(id))) continue;
    takeFreeOrder(graph, inOrder, start, versions);
    expect(unlike(inOrder, graph), `WALK_SEED=${seed}, pair ${pair}: ${done}`).toEqual([]);
  }
  expect(refused).toBeLessThan(2 + pairs * 0.1);
});

/** The little design as devices have it once it was opened and saved again. */
async function openedAndSaved(): Promise<Uint8Array> {
  const made = await DesignWalk.open({});
  const file = await save(made);
  const opened = await DesignWalk.open({}, file);
  const { editor } = opened;
  await opened.play({ number: 1, name: 'addGuide', args: [editor.state.currentPageId, 'x', 10], isChecked: false });
  return save(opened);
}

async function workOn(file: Uint8Array, chance: Chance, first: number) {
  const walk = await DesignWalk.open({}, file);
  const calls: Call[] = [];
  const choose = (commands: Readonly<Record<string, (any: Choices) => readonly unknown[]>>): Call => {
    const name = chance.pick(Object.keys(commands).filter((each) => !dependent.test(each)));
    const args = commands[name](createChoices(walk.editor, chance));
    return { number: first + calls.length, name, args, isChecked: false };
  };
  for (let steps = chance.whole(2, 4); steps > 0; steps--) {
    await play(walk, choose(selectingCommands));
    const { currentPageId, selectedIds } = walk.editor.state;
    const call = choose(editingCommands);
    calls.push({ number: 1, name: 'takeUp', args: [currentPageId, [...selectedIds]], isChecked: false }, call);
    await play(walk, call);
  }
  return { calls, file: await save(walk) };
}

/** Whatever the call makes is called the same each time, so that later ones find it. */
async function play(walk: DesignWalk, call: Call): Promise<void> {
  const chance = createChance(call.number);
  const random = vi.spyOn(crypto, 'getRandomValues').mockImplementation((values) => {
    if (values instanceof Uint8Array) for (const k of values.keys()) values[k] = chance.whole(0, 255);
    return values;
  });
  await walk.play(call);
  random.mockRestore();
}

/** What does something else once somebody was there before. */
const dependent = /^toggle|^enterContainer$|^createFrameFromPreset$/;

/** Selects the same layers after somebody else's work, which may have changed the way to them. */
const acts: Acts = {
  takeUp: {
    choose: () => [],
    async run(editor, pageId: string, ids: readonly string[]) {
      if (editor.graph.getNode(pageId)) await editor.switchPage(pageId);
      editor.select(ids.filter((id) => editor.graph.getNode(id)));
    },
  },
};

async function after(file: Uint8Array, calls: readonly Call[]): Promise<SceneGraph> {
  const walk = await DesignWalk.open(acts, file);
  for (const call of calls) await play(walk, call);
  return readDesign(await save(walk)).graph;
}

/** Ends the walk. */
async function save({ editor }: DesignWalk): Promise<Uint8Array> {
  const { graph, undo } = editor;
  undo.settle();
  const file = await serializeDesign(graph, { runtime: await exportTextShaping(graph) });
  editor.dispose();
  return file;
}

const recordsOf = (graph: SceneGraph) =>
  new Set([
    ...Array.from(graph.getAllNodes(), ({ source }) => source.id ?? ''),
    ...graph.variables.keys(),
    ...graph.variableCollections.keys(),
  ]);

/** Guides, what files word anew or work out again, and hidden components, which show in their instances, may differ. */
const unlike = (one: SceneGraph, other: SceneGraph) =>
  designDifferences(one, other).filter(
    (each) => !/^Internal Only|^[^/]*: |: (guides|fillGeometry|derived\w+|styleRuns|component\w+)$/.test(each),
  );
