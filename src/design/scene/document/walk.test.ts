/*
 * Puts a large document through a long run of random edits and checks that undo and redo still fit
 * together. `walk` picks from `acts`, records each one as a step in an `UndoManager` and now and
 * then goes back or forth in between. One test compares the states at both ends of the history;
 * the other lets instances follow their components outside the history, and so asks only that the
 * graph has no faults.
 */
import { expect, test } from 'vitest';
import { isDeepEqual } from '#basics';
import { type Chance, createChance } from '#platform/testing';
import { markInstanceOverrides } from '../components/markInstanceOverrides';
import type { DesignNode, NodeChanges } from '../nodes/DesignNode';
import { claimSlotContent, getSlotEditContext } from '../slots/slotContent';
import { createLargeDocument } from '../testing/createLargeDocument';
import { solid } from '../testing/createRichDocument';
import { graphFaults, graphState } from '../testing/graphState';
import { recordGraphChange } from '../undo/recordGraphChange';
import { restoreGraphChange } from '../undo/restoreGraphChange';
import { UndoManager } from '../undo/UndoManager';
import { applyBoundVariables } from '../variables/applyBoundVariables';

type Document = ReturnType<typeof createLargeDocument>;

test('10,000 layers survive what people do to them by chance, with undo and redo all along', () => {
  const document = createLargeDocument(10_000);
  const { graph } = document;
  const before = graphState(graph);
  const history = walk(document, 250);
  // The walk may end with steps taken back. These are redone first, so that `after` is the far end
  // of the history, which the last redo below reaches again.
  while (history.redo() !== null);
  expect(graphFaults(graph)).toEqual([]);
  const after = graphState(graph);
  while (history.undo() !== null);
  // Names the nodes that differ, where comparing two states of 10,000 layers directly would bury
  // them.
  expect(differences(graphState(graph), before)).toEqual([]);
  while (history.redo() !== null);
  expect(differences(graphState(graph), after)).toEqual([]);
});

test('undo and redo leave the document whole when instances followed their components in between', () => {
  const document = createLargeDocument(300);
  const { graph, icon, variants } = document;
  const history = walk(document, 150, (step) => {
    // The step stands on both sides so that a failure tells after which one the graph broke.
    expect([step, graphFaults(graph)]).toEqual([step, []]);
    // Runs after the step's recording is finished, so undo later meets changes that no step knows
    // of. That is why the states aren't compared with the first one here.
    graph.syncInstancesTogether([icon, ...variants]);
  });
  while (history.undo() !== null) expect(graphFaults(graph)).toEqual([]);
});

/** Edits by chance, some of them taken back and done again. */
function walk(document: Document, steps: number, afterStep?: (step: number) => void): UndoManager {
  const chance = createChance(7);
  // The tests go back to the very beginning, which needs the whole walk to be kept.
  const history = new UndoManager({ limit: 0 });
  for (let step = 0; step < steps; step++) {
    // About three steps in ten go back or forth instead of editing; at an end of the history this
    // has nothing to do.
    if (chance.is(0.3)) chance.pick([() => history.undo(), () => history.redo()])();
    else {
      const finish = recordGraphChange(document.graph);
      chance.pick(acts)(document, chance);
      const change = finish();
      // Pushed even when the act happened to change nothing.
      history.push({
        label: `${step}`,
        forward: () => restoreGraphChange(document.graph, change, 'after'),
        inverse: () => restoreGraphChange(document.graph, change, 'before'),
      });
    }
    afterStep?.(step);
  }
  return history;
}

const acts: readonly ((document: Document, chance: Chance) => void)[] = [
  (document, chance) => edit(document, anyLayer(document, chance), { x: chance.whole(-99, 99), name: 'Edited' }),
  (document, chance) => edit(document, anyLayer(document, chance), { fills: [solid(chance.number(0, 1), 0, 0)] }),
  (document, chance) => edit(document, anyLayer(document, chance), { width: chance.whole(1, 500), rotation: 30 }),
  (document, chance) => document.graph.deleteNode(anyLayer(document, chance).id),
  (document, chance) => document.graph.reparentNode(anyLayer(document, chance).id, anyBoard(document, chance).id),
  (document, chance) => document.graph.cloneTree(anyLayer(document, chance).id, document.pageId),
  ({ graph, variants }, chance) => {
    const variant = chance.pick(variants);
    // An earlier act can have deleted the variant.
    if (!graph.getNode(variant)) return;
    // The star is created whether or not it is picked, so each of these acts adds a child to the
    // variant. The tree is listed before that, so the star is offered once.
    const layer = chance.pick([...graph.flattenTree(variant), { node: graph.createNode('STAR', variant) }]).node;
    if (chance.is(0.3)) graph.deleteNode(layer.id);
    else graph.updateNode(layer.id, { opacity: chance.number(0, 1), y: chance.whole(0, 9) });
    // Part of the recorded act, unlike the syncing after each step in the second test, so undo
    // takes back what the instances received too.
    graph.syncInstancesTogether(variants);
  },
  ({ graph, instances, variants }, chance) =>
    graph.swapInstanceComponent(chance.pick(instances), chance.pick(variants)),
  ({ graph, instances }, chance) => {
    for (const { node } of graph.flattenTree(chance.pick(instances))) {
      const context = getSlotEditContext(graph, node.id);
      if (context.kind === 'slot') claimSlotContent(graph, context);
    }
  },
  (document, chance) => document.graph.bindVariable(anyLayer(document, chance).id, 'opacity', document.variables.gap),
  ({ graph, variables: { theme, dark } }, chance) => {
    graph.setActiveMode(theme, chance.pick([dark, graph.variableCollections.get(theme)?.defaultModeId ?? '']));
    // Switching the mode and writing the values that follow from it make up one step.
    applyBoundVariables(graph);
  },
];

type Page = Pick<Document, 'graph' | 'pageId'>;

function anyBoard({ graph, pageId }: Page, chance: Chance): DesignNode {
  const boards = graph.getChildren(pageId).filter(({ type }) => type === 'FRAME');
  // Deletions can leave the page without frames, and a new one keeps the callers from ending up
  // with nothing. It becomes part of the act being recorded.
  return boards.length ? chance.pick(boards) : graph.createNode('FRAME', pageId);
}

/** Mostly one inside an instance. */
function anyLayer(page: Page, chance: Chance): DesignNode {
  let layer = anyBoard(page, chance);
  // Goes one level deeper with a chance of 0.8 while there are children, so three levels are
  // reached with 0.8 × 0.8 × 0.8, about 0.51. The length is checked first, so there is something
  // to pick from.
  while (layer.childIds.length && chance.is(0.8)) layer = chance.pick(page.graph.getChildren(layer.id));
  return layer;
}

function edit({ graph }: Document, { id }: DesignNode, changes: NodeChanges): void {
  graph.updateNode(id, changes);
  // Marks exactly the fields that were written, such as x and name, as a user's edit to a layer of
  // an instance would be.
  markInstanceOverrides(graph, id, Object.keys(changes));
}

function differences(a: ReturnType<typeof graphState>, b: ReturnType<typeof graphState>): string[] {
  const { nodes: nodesA, ...restA } = a;
  const { nodes: nodesB, ...restB } = b;
  // Goes through the ids of both sides, so a node that only one of them has counts as a
  // difference.
  const ids = Object.keys({ ...nodesA, ...nodesB }).filter((id) => !isDeepEqual(nodesA[id], nodesB[id]));
  // Everything besides the nodes is compared as a whole and reported as a single entry.
  return isDeepEqual(restA, restB) ? ids : [...ids, 'variables or instances'];
}
