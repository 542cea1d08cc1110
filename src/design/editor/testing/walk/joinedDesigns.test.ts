import { beforeAll, expect, test, vi } from 'vitest';
import { serializeDesign } from '#design/formats';
import {
  designDifferences,
  figEditsOnTop,
  knownIdsOf,
  layOutJoined,
  noteOpenedFile,
  readDesign,
} from '#design/formats/testing';
import { exportTextShaping } from '#design/render';
import { editsBetween, type SceneGraph } from '#design/scene';
import { graphFaults } from '#design/scene/testing';
import { installTextMeasurer, loadLayoutEngine, TextPreparation } from '#design/text';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import { type Chance, createChance, unlessRefused } from '#platform/testing';
import type { Editor } from '../../core/createEditor';
import { settled } from '../testCommands';
import { type Choices, createChoices } from './Choices';
import { editingCommands, selectingCommands } from './commands';
import { type Acts, type Call, DesignWalk } from './DesignWalk';
import {
  isHiddenByBoth,
  isMovedByBoth,
  isPushedByBoth,
  isReorderedByBoth,
  isWrappedByBoth,
  takeFormerPart,
  takeFreeOrder,
} from './takeFreeOrder';

const seed = Number(process.env.WALK_SEED ?? 1);
const pairs = Math.ceil(Number(process.env.WALK_STEPS ?? 100) / 20);

beforeAll(async () => {
  const texts = new TextPreparation(loadTestFonts(await loadDrawingLibrary()));
  installTextMeasurer((text, maxWidth) => texts.measureTextNode(text, maxWidth));
  await loadLayoutEngine();
});

test('whatever two devices do to a design at once, it looks as if one had gone on after the other', {
  timeout: 120_000 + pairs * 20_000,
}, async () => {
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
    // Who mirrors what is mirrored already takes that back, which nobody wanted, and of what both have flattened, the outlines of both stay.
    const areBoth = (act: string) => [own, other].every(({ calls }) => calls.some(({ name }) => name === act));
    if (areBoth('flipNodes') || areBoth('flattenSelected')) continue;
    // Nor does anybody want to take back with a slot's own content what the other one has just changed in it.
    if ([own, other].some(({ calls }) => calls.some(({ name }) => name === 'resetSlot'))) continue;
    if (isMovedByBoth(graph, inOrder, start, versions) || isWrappedByBoth(start, versions)) continue;
    if (isPushedByBoth(start, versions)) continue;
    // Copies of what has grown meanwhile have other names, by which later steps no longer find them.
    const made = new Set(versions.flatMap((version) => [...recordsOf(version)]));
    if ([...left].some((id) => !made.has(id) && !known.has(id))) continue;
    takeFreeOrder(graph, inOrder, start, versions);
    takeFormerPart(graph, inOrder, start, versions);
    expect(unlike(inOrder, graph), `WALK_SEED=${seed}, pair ${pair}: ${done}`).toEqual([]);
  }
  expect(refused).toBeLessThan(2 + pairs * 0.1);
});

test('what was done before another device’s edits came can be taken back and done again, and these stay', {
  timeout: 120_000 + pairs * 20_000,
}, async () => {
  const chance = createChance(seed);
  const first = await openedAndSaved();
  let [made, kept] = [0, 0];
  for (let pair = 1; pair <= 2 * pairs; pair++) {
    // In every other pair, the other device goes on from what this one has saved, and this one may go on, too.
    const saved = chance.is(0.5) ? await workOn(first, chance, 100) : undefined;
    const file = saved?.file ?? first;
    const own = saved && chance.is(0.5) ? saved : await workOn(file, chance, 150, saved);
    const other = await workOn(file.slice(), chance, 200);
    const { graph: start } = readDesign(file);
    const known = recordsOf(start);
    const [newer, elsewhere] = [
      await joinedFile(file, own.file, other.file),
      await joinedFile(file, other.file, own.file),
    ];
    // Where both have changed the same, nobody knows any more what it was for the other one.
    const versions = [own, other].map((each) => readDesign(each.file).graph);
    const left = versions.map(recordsOf);
    if (!newer || !elsewhere || [...known].some((id) => left.every((records) => !records.has(id)))) continue;
    if (isReorderedByBoth(start, versions) || isHiddenByBoth(start, versions)) continue;
    if (unlike(readDesign(newer).graph, readDesign(elsewhere).graph).length) continue;

    const { editor } = own.walk;
    const ids = knownIdsOf(own.file, editor.graph);
    const { graph } = readDesign(newer, ids);
    made += editor.undo.undoStack.length;
    const undone = [own.file];
    while (editor.undo.canUndo) {
      editor.undoAction();
      await settled();
      undone.push(await fileOf(editor));
    }
    while (editor.undo.canRedo) editor.redoAction();
    await settled();
    editor.followEdits(graph, editsBetween(readDesign(own.file, ids).graph, graph));
    kept += editor.undo.undoStack.length;
    const done = [own, other].map(({ calls }) => calls.map(({ name }) => name).join(', ')).join(' | ');
    const check = async (files: readonly (Uint8Array | undefined)[], what: string, left = own.file) => {
      await settled();
      expect(graphFaults(editor.graph), `WALK_SEED=${seed}, pair ${pair}, ${what}: ${done}`).toEqual([]);
      const { graph: now } = readDesign(await fileOf(editor));
      const differences = files.flatMap((file) => {
        if (!file) return [];
        const { graph: expected } = readDesign(file);
        if (unlike(expected, now).length) takeFreeOrder(now, expected, start, [readDesign(left).graph, versions[1]]);
        return [unlike(expected, now)];
      });
      const [fewest = []] = differences.sort((one, two) => one.length - two.length);
      expect(fewest, `WALK_SEED=${seed}, pair ${pair}, ${what}: ${done}`).toEqual([]);
    };
    await check([newer], 'followed');
    for (let k = 1; editor.undo.canUndo; k++) {
      editor.undoAction();
      const neverDone = await joinedFile(file, undone[k], other.file);
      // What the other one has deleted, and is back for what was done here, may stay, and what both have done may be taken back for both.
      const takenBack = await joinedFile(own.file, undone[k], newer);
      await check([neverDone, takenBack], `undone ${k}`, undone[k]);
    }
    while (editor.undo.canRedo) editor.redoAction();
    await check([newer], 'done again');
    for (const { walk } of [own, other]) walk.editor.dispose();
  }
  expect(kept).toBeGreaterThan(made * 0.2);
});

/** Nothing where they stay two versions. */
async function joinedFile(file: Uint8Array, edited: Uint8Array, newer: Uint8Array): Promise<Uint8Array | undefined> {
  const joined = unlessRefused(() => figEditsOnTop(file, edited, newer));
  if (!joined?.frames.length) return joined?.bytes;
  const { graph } = readDesign(joined.bytes);
  layOutJoined(graph, joined.frames);
  return serializeDesign(graph, { runtime: await exportTextShaping(graph) });
}

/** The little design as devices have it once it was opened and saved again. */
async function openedAndSaved(): Promise<Uint8Array> {
  const made = await DesignWalk.open({});
  const file = await save(made);
  const opened = await DesignWalk.open({}, file);
  const { editor } = opened;
  await opened.play({ number: 1, name: 'addGuide', args: [editor.state.currentPageId, 'x', 10], isChecked: false });
  return save(opened);
}

interface Work {
  readonly calls: readonly Call[];
  readonly walk: DesignWalk;
  readonly file: Uint8Array;
}

/** Opens the file, unless this device goes on with its former work. */
async function workOn(file: Uint8Array, chance: Chance, first: number, former?: Work): Promise<Work> {
  const walk = former?.walk ?? (await DesignWalk.open({}, file));
  if (!former) await noteOpenedFile(file, walk.editor.graph);
  const calls: Call[] = [...(former?.calls ?? [])];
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
  walk.editor.undo.settle();
  return { calls, walk, file: await fileOf(walk.editor) };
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
  editor.undo.settle();
  const file = await fileOf(editor);
  editor.dispose();
  return file;
}

const fileOf = async ({ graph }: Editor) => serializeDesign(graph, { runtime: await exportTextShaping(graph) });

const recordsOf = (graph: SceneGraph) =>
  new Set([
    ...Array.from(graph.getAllNodes(), ({ source }) => source.id ?? ''),
    ...graph.variables.keys(),
    ...[...graph.variableCollections.values()].flatMap(({ id, modes }) => [id, ...modes.map(({ modeId }) => modeId)]),
  ]);

/** Guides, what files word anew or work out again, and hidden components, which show in their instances, may differ. */
const unlike = (one: SceneGraph, other: SceneGraph) =>
  designDifferences(one, other).filter(
    (each) => !/^Internal Only|^[^/]*: |: (guides|fillGeometry|derived\w+|styleRuns|component\w+)$/.test(each),
  );
