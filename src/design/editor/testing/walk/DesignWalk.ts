import { isDeepEqual } from '#basics';
import { designEditsSince, serializeDesign, serializeDesignSync } from '#design/formats';
import { designDifferences, figWithEdits, noteOpenedFile, readDesign } from '#design/formats/testing';
import { exportTextShaping, textShaping } from '#design/render';
import type { SceneGraph } from '#design/scene';
import { graphFaults, layerNamed, solid } from '#design/scene/testing';
import type { Editor } from '../../core/createEditor';
import { openEditor, openRichEditor, settled, stateOf } from '../testCommands';
import { firstDifference } from './firstDifference';
import { lateChange } from './lateChange';
import type { LongerAct } from './longerActs';
import { changedCopy, changedLook, keepsLook, lookOf, shownLayers } from './shownLayers';

/** Something that is done to a design. */
export interface Call {
  /** Things that it makes are named after it, so that other calls find them whatever else is left out. */
  readonly number: number;
  readonly name: string;
  readonly args: readonly unknown[];
  /** Whether there is time to look at the design before the next call. */
  readonly isChecked: boolean;
}

/** By name, what can be done besides the editor's own commands. */
export type Acts = Readonly<Record<string, LongerAct>>;

/** Work on a design. Fails when anything is lost or comes back otherwise. */
export class DesignWalk {
  editor: Editor;
  /** The file that was opened last. */
  file: Uint8Array | undefined;
  readonly #acts: Acts;
  /** The whole design at each step of the history, by the step on top. */
  readonly #known = new WeakMap<object, ReturnType<typeof stateOf>>();

  private constructor(acts: Acts, editor: Editor, file?: Uint8Array) {
    this.#acts = acts;
    this.editor = editor;
    this.file = file;
  }

  /** Without a file it begins with a little design that has layers of every kind. */
  static async open(acts: Acts, file?: Uint8Array): Promise<DesignWalk> {
    return new DesignWalk(acts, file ? await openDesign(readDesign(file).graph) : openLittleDesign(), file);
  }

  async play({ number, name, args, isChecked }: Call): Promise<void> {
    let made = 0;
    this.editor.graph.idGenerator = () => `${number}:${++made}`;
    if (name === 'reopen') return this.#reopen(Boolean(args[0]));
    if (keepsLook(this.editor, name)) await settled();
    const look = keepsLook(this.editor, name) ? shownLayers(this.editor.graph) : undefined;
    try {
      const act = this.#acts[name];
      if (act) await act.run(this.editor, ...args);
      else await Reflect.get(this.editor, name)(...args);
    } catch (failure) {
      if (!(failure instanceof Error && refusals.test(failure.message))) throw failure;
    }
    if (isChecked) await this.#check();
    const dissolves = name === 'unframeSelection' || name === 'ungroupSelected';
    const changed = isChecked && look && changedLook(this.editor.graph, look, dissolves);
    if (changed) throw new Error(`After ${name} ${changed}`);
  }

  /** Goes on, without a history, with the file that was saved last, or with what a page leaves behind when it ends before that. */
  async #reopen(endsEarly: boolean): Promise<void> {
    const { editor } = this;
    if (endsEarly) await settled();
    else await this.#check();
    const { graph } = editor;
    const file = endsEarly
      ? this.#leftFile()
      : await serializeDesign(graph, { runtime: await exportTextShaping(graph) });
    const { graph: opened } = readDesign(file);
    await noteOpenedFile(file, opened);
    const again = await serializeDesign(opened, { runtime: await exportTextShaping(opened) });
    const changed = designDifferences(opened, readDesign(again).graph);
    const next = await openDesign(opened);
    // An opened design shows its default modes.
    for (const { id, defaultModeId } of editor.getCollections()) editor.setActiveMode(id, defaultModeId);
    await settled();
    const lost = designDifferences(graph, opened).filter((difference) => !saidOtherwise.test(difference));
    if (lost.length || changed.length) throw new Error(`Not in the file: ${[...lost, ...changed].join('; ')}`);
    const pages = next.graph.getPages();
    const moved = graph.getPages().flatMap((page, k) => changedCopy(lookOf(graph, page), next.graph, pages[k]) ?? []);
    if (moved.length) throw new Error(`Opened, ${moved[0]}`);
    for (const each of [editor, next]) await changeRows(each);
    const apart = graph.getPages().flatMap((page, k) => changedCopy(lookOf(graph, page), next.graph, pages[k]) ?? []);
    if (apart.length) throw new Error(`Opened and changed, ${apart[0]}`);
    next.undoAction();
    editor.dispose();
    this.file = file;
    this.editor = next;
    await this.#check();
  }

  /** What the next page makes of the edits that one has left which ended early. */
  #leftFile(): Uint8Array {
    const { graph, renderer } = this.editor;
    const options = { runtime: textShaping(graph, renderer?.drawing ?? null) };
    const edits = this.file && designEditsSince(this.file, graph, options);
    return this.file && edits ? figWithEdits(this.file, edits) : serializeDesignSync(graph, options);
  }

  async #check(): Promise<void> {
    const { editor } = this;
    editor.undo.settle();
    await settled();
    const [fault] = graphFaults(editor.graph);
    if (fault) throw new Error(fault);
    const state = stateOf(editor.graph);
    const top = editor.undo.peekUndo() ?? editor;
    const known = this.#known.get(top);
    if (known) {
      if (!isDeepEqual(state, known)) throw new Error(firstDifference(known, state, 'design'));
      return;
    }
    this.#known.set(top, state);
    const late = lateChange(editor.graph);
    if (late) throw new Error(`Late: ${late}`);
  }
}

/** A new design and one that was opened have to answer alike. */
async function changeRows(editor: Editor): Promise<void> {
  const { graph } = editor;
  const rows = graph.getPages().flatMap(({ id }) => graph.flattenTree(id).map(({ node }) => node));
  editor.recordStep('Wider gaps', () => {
    for (const { id, layoutMode, itemSpacing } of rows)
      if (layoutMode !== 'NONE' && !graph.closest(id, ({ type }) => type === 'INSTANCE'))
        editor.updateNodeWithUndo(id, { itemSpacing: itemSpacing + 7 });
  });
  await settled();
}

/** With components in components, and texts in their middles that say other things in instances. */
function openLittleDesign(): Editor {
  const { editor, graph, ids } = openRichEditor();
  for (const [id, textAlignHorizontal] of [
    [ids.plain, 'CENTER'],
    [ids.bold, 'RIGHT'],
  ] as const)
    editor.updateNodeWithUndo(layerNamed(graph, id, 'Label').id, {
      textAlignHorizontal,
      textAutoResize: 'WIDTH_AND_HEIGHT',
    });
  const hugs = { layoutMode: 'HORIZONTAL', primaryAxisSizing: 'HUG', counterAxisSizing: 'HUG' } as const;
  const row = graph.createNode('FRAME', ids.pageId, { name: 'Row', y: 900 }).id;
  const fills = [solid(1, 1, 1)];
  const button = graph.createNode('FRAME', row, { name: 'Filling', layoutGrow: 1, fills, ...hugs }).id;
  graph.createNode('RECTANGLE', button, { name: 'Picture', width: 40, height: 30, layoutGrow: 1 });
  editor.updateNodeWithUndo(row, hugs);
  const card = graph.createNode('COMPONENT', ids.section, { name: 'Card', x: 200, y: 300 }).id;
  const inner = editor.createInstanceFromComponent(ids.plain, 0, 0, card) ?? '';
  const places = [card, ids.pageId].map((id) =>
    editor.createInstanceFromComponent(id === card ? ids.bold : card, 0, 100, id),
  );
  for (const [k, id] of [inner, ...places, ids.other].entries())
    editor.updateNodeWithUndo(layerNamed(graph, id ?? '', 'Label').id, { text: 'Buy it now'.slice(k) });
  editor.refreshVariables({ variables: graph.variables.keys() });
  // As large as it is drawn, since copies are, too.
  editor.fitEnclosingGroups([layerNamed(graph, graph.rootId, 'Union').id]);
  editor.dispose();
  return openEditor(graph);
}

async function openDesign(graph: SceneGraph): Promise<Editor> {
  const editor = openEditor(graph);
  await editor.switchPage(editor.state.currentPageId);
  return editor;
}

/** What commands say that can't do their work, or would make the design too large. */
const refusals =
  /^Cannot bind|^Variable .* not found|^Index \d+ out of range|locked part of an instance|уже есть вариант с такими значениями|^В дизайне больше 10 000 слоёв/;

/** Files say more or less than the editor does of pages and of these fields. */
// biome-ignore format: a list reads best in lines.
const saidOtherwise = new RegExp(
  `^[^/]*: |: (?:${[
    'guides', 'strokeWeight', 'strokeAlign', 'dashPattern', 'layoutGrids',
    'fillGeometry', 'textStyleId', 'fillStyleId', 'styleRuns',
    'derivedTextGlyphs', 'derivedLayout',
    'componentPropertyReferences', 'componentPropertyValues', 'componentPropertyAssignments', 'isExposedInstance',
  ].join('|')})$`,
);
