/*
 * Keeps acts on an editor that take several calls, by name. For each, choose draws the arguments
 * and run gets them spread out. The two acts that paste also check the outcome: looksOfCopied
 * notes how the copied layers look and which modes surround them, and checkCopies compares this
 * with what is selected after pasting and throws at a difference. Pasting into other editors also
 * looks for graph faults and lost fields.
 */
import { isDeepEqual } from '#basics';
import { type DesignNode, givenSizeChange, SceneGraph } from '#design/scene';
import { graphFaults } from '#design/scene/testing';
import { applyVariablesWithLayout } from '#design/text';
import type { ClipboardSnapshot } from '../../clipboard/createCopySnapshot';
import type { Editor } from '../../core/createEditor';
import { openEditor, settled } from '../testCommands';
import type { Choices } from './Choices';
import { lostParts } from './lostParts';
import { changedCopy, isPlacedFreely, lookOf } from './shownLayers';

/** Something that takes several calls. */
export interface LongerAct {
  choose(any: Choices): readonly unknown[];
  /** Gets what was chosen. */
  run(editor: Editor, ...args: readonly unknown[]): void | Promise<void>;
}

/** Checks that an act runs with what it chooses. */
export function act<const Args extends readonly unknown[]>(typed: {
  choose(any: Choices): Args;
  run(editor: Editor, ...args: Args): void | Promise<void>;
}): LongerAct {
  // The cast holds as long as run gets what choose of the same act gave; the record of acts no
  // longer knows the types of the arguments.
  return { choose: typed.choose, run: (editor, ...args) => typed.run(editor, ...(args as unknown as Args)) };
}

export const longerActs: Readonly<Record<string, LongerAct>> = {
  type: act({
    choose: (any) => [any.layer('TEXT'), any.chance.is(0.5), any.name(), any.chance.is(0.7)],
    run({ textEditing, getNode }, id: string, replacesAll: boolean, text: string, commits: boolean) {
      if (getNode(id)?.type !== 'TEXT') return;
      textEditing.startTextEditing(id);
      if (replacesAll) textEditing.textEditor.selectAll();
      textEditing.input.insertText(text);
      // Without the commit, run returns while the text is still being edited, so whatever comes
      // next meets an open edit.
      if (commits) textEditing.commitTextEdit();
    },
  }),
  paste: act({
    choose: (any) => [
      any.some(),
      any.chance.is(0.3),
      any.chance.is(0.5) ? any.container() : undefined,
      any.chance.is(0.5) ? { x: any.place(), y: any.place() } : undefined,
    ],
    async run(editor, ids: string[], cuts: boolean, into?: string, place?: { x: number; y: number }) {
      editor.select(ids);
      const { snapshot } = await editor.prepareCopy();
      if (!snapshot) return;
      // Has to come before the cut: once the layers are deleted, the graph no longer finds them
      // and there would be no looks to compare.
      const looks = looksOfCopied(editor, snapshot);
      if (cuts) editor.deleteSelected();
      if (into) editor.select([into]);
      const target = [...editor.state.selectedIds];
      editor.pasteSnapshot(snapshot, place);
      await settled();
      // Pasted layers get selected, so a selection that is still the target means nothing came in,
      // and the target must not be taken for a copy.
      if (!isDeepEqual([...editor.state.selectedIds], target)) checkCopies(editor, looks);
    },
  }),
  pasteInOtherWindows: act({
    choose: (any) => [any.some()],
    async run(editor, ids: string[]) {
      editor.select(ids);
      const { html, snapshot } = await editor.prepareCopy();
      if (!snapshot) return;
      // One empty editor gets the snapshot and the other the HTML, so both ways of pasting are
      // held against the same originals.
      const others = [openEditor(new SceneGraph()), openEditor(new SceneGraph())];
      others[0].pasteSnapshot(snapshot);
      others[1].pasteFromHTML(html);
      await settled();
      for (const other of others) checkCopies(other, looksOfCopied(editor, snapshot));
      // All comes without the frames and sections that had chosen modes for it.
      applyVariablesWithLayout(snapshot.graph);
      // Masks come in a group with what they cut.
      const isMasked = snapshot.graph.getNodes(snapshot.roots.map(({ id }) => id)).some(({ isMask }) => isMask);
      // Groups get the size of what they hold.
      const lost = others.flatMap(({ graph }) => [
        ...graphFaults(graph),
        ...(isMasked ? [] : lostParts(snapshot.graph, graph)).filter((part) => !/: (?:width|height)$/.test(part)),
      ]);
      // The losses are already collected as text, so both editors can go before the error is
      // thrown.
      for (const other of others) other.dispose();
      if (lost.length) throw new Error(`Not in other windows: ${lost.join('; ')}`);
    },
  }),
  drag: act({
    choose: (any) => [
      any.layer('RECTANGLE', 'FRAME'),
      Array.from({ length: 3 }, () => ({ width: any.size(), itemSpacing: any.index() })),
      any.chance.is(0.7),
    ],
    run(editor, id: string, moves: { width: number; itemSpacing: number }[], commits: boolean) {
      const node = editor.getNode(id);
      // Taken once, from the node before the preview changes it, and spread last below, so that it
      // wins over a field of the same name in the moves.
      const sizing = node ? givenSizeChange(editor.graph, node, 'HORIZONTAL') : {};
      const preview = editor.beginNodePreview('Size');
      for (const changes of moves) preview.update(id, { ...changes, ...sizing });
      if (commits) preview.commit();
      else preview.cancel();
    },
  }),
  'rename all components': act({
    choose: (any) => [any.name()],
    run({ graph, recordStep, renameNode }, name: string) {
      // Variants are called by their values.
      const components = [...graph.getAllNodes()].filter(
        (node) => node.type === 'COMPONENT' && graph.parentOf(node)?.type !== 'COMPONENT_SET',
      );
      // One step holds the whole renaming. With the name Card, two components become “Card 0” and
      // “Card 1”.
      recordStep('Rename', () => {
        for (const [k, { id }] of components.entries()) renameNode(id, `${name} ${k}`);
      });
    },
  }),
  'look at another mode': act({
    // The mode comes as a pair of collection and mode ids already, so it is not wrapped in a list
    // like the other choices.
    choose: (any) => any.mode(),
    run(editor, collectionId: string, modeId: string) {
      editor.recordStep('Change variable mode', () => editor.setActiveMode(collectionId, modeId));
    },
  }),
};

interface CopiedLook {
  readonly look: ReturnType<typeof lookOf>;
  readonly modes: DesignNode['variableModes'];
}

/** One for each copied layer; none where some lay in components, which are copied under other ids. */
function looksOfCopied({ graph }: Editor, { roots }: ClipboardSnapshot): readonly CopiedLook[] {
  const copied = graph.getNodes(roots.map(({ id }) => id));
  // checkCopies pairs looks and copies by position, so a single layer not found would shift the
  // rest. An empty list makes it skip pasted layers by their count.
  if (copied.length < roots.length) return [];
  return copied.map((node) => ({ look: lookOf(graph, node), modes: modesAround(graph, node) }));
}

/** The modes in which the layer lies, as far as others around it choose them. */
function modesAround(graph: SceneGraph, node: DesignNode): DesignNode['variableModes'] {
  const parent = graph.parentOf(node);
  // The nearest parent is spread last and wins: if the page chooses mode a for a collection and
  // the frame in it mode b, a layer in the frame gets b. What the layer chooses itself is left
  // out.
  return parent ? { ...modesAround(graph, parent), ...parent.variableModes } : {};
}

/** Pasted layers, which are selected, look like the copied ones, unless auto layout gives them their sizes or they come into other modes. */
function checkCopies({ graph, getSelectedNodes }: Editor, looks: readonly CopiedLook[]): void {
  const copies = getSelectedNodes();
  // With different counts there is no telling which copy belongs to which look, so nothing is
  // compared.
  if (copies.length !== looks.length) return;
  for (const [k, copy] of copies.entries()) {
    const { look, modes } = looks[k];
    const isAlike = isPlacedFreely(graph, copy) && isDeepEqual(modesAround(graph, copy), modes);
    const changed = isAlike && changedCopy(look, graph, copy);
    if (changed) throw new Error(`Pasted, ${changed}`);
  }
}
