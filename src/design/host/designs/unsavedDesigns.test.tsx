/*
 * Follows the last edits of a page that ends before it could save them, from `localStorage` into
 * the design store. A small design is left as a whole file, a large one only as its edits since
 * each state that the device may hold. Each test first saves some states, then leaves the work,
 * and waits until its entry is gone or its layers have arrived before it compares the stored
 * design. Random scopes keep the cases apart in the stores they share.
 */
import { describe, expect, test, vi } from 'vitest';
import { bytesToBase64 } from '#basics';
import { createDesignBytes, designEditsSince, parseDesignBytes, serializeDesign } from '#design/formats';
import type { SceneGraph } from '#design/scene';
import { leftWorkCases } from '#platform/testing';
import type { DesignDocument } from './DesignDocument';
import { getDesign, listDesigns, removeDesign, saveDesign } from './designStore';
import { newDesign } from './newDesign';
import { keepUnsavedDesign, keepUnsavedEdits } from './unsavedDesigns';

/**
 * Takes minutes of two digits only: 5 would give `00:5:00`, which is no ISO time.
 */
const at = (minute: number) => `2030-01-01T00:${minute}:00.000Z`;

const addLayer = (graph: SceneGraph, name: string) => graph.createNode('ELLIPSE', graph.getPages()[0].id, { name }).id;

/** By another window, which has a file of its own. */
async function withLayer(from: DesignDocument, name: string, minute: number): Promise<DesignDocument> {
  const graph = await parseDesignBytes(from.bytes.slice());
  addLayer(graph, name);
  return { ...from, updatedAt: at(minute), bytes: await serializeDesign(graph) };
}

/** As `createOpenDesign` does it: of a large design only the edits. */
async function leave(kind: string, left: DesignDocument, scope: string, graph: SceneGraph, bases: DesignDocument[]) {
  if (kind === 'small') return keepUnsavedDesign({ ...left, bytes: await serializeDesign(graph) }, scope, bases);
  const steps = bases.flatMap((from) => {
    const edits = designEditsSince(from.bytes, graph, {});
    return edits ? { from, edits } : [];
  });
  // A base without edits would drop out above without a word, and the case would then test less
  // than it claims.
  expect(steps).toHaveLength(bases.length);
  return keepUnsavedEdits(left, scope, steps);
}

describe.each(['small', 'large'])('the last edits of a %s design, by a clock that was set back,', (kind) => {
  test.each(leftWorkCases)('meet %s', async (_, before, edits) => {
    const scope = crypto.randomUUID();
    const empty = { ...newDesign('Лого', await createDesignBytes()), updatedAt: at(10) };
    // Two states are saved in turn, minute 10 without layers and minute 30 with one, so that a
    // backup can bring the former back.
    const open = await withLayer(empty, 'first', 30);
    for (const design of [empty, open]) await saveDesign(design, scope);
    const graph = await parseDesignBytes(open.bytes);
    const own = addLayer(graph, 'own');
    const bases = [open];
    for (const event of before) {
      if (event === 'save') {
        // What this page itself saved becomes the second base, oldest first. An edit elsewhere
        // then starts from it, or from `open` where nothing was saved.
        bases.push({ ...open, updatedAt: at(31), bytes: await serializeDesign(graph) });
        await saveDesign(bases[1], scope);
      } else if (event === 'edit elsewhere')
        await saveDesign(await withLayer(bases[bases.length - 1], 'other', 35), scope);
      else if (event === 'backup') await saveDesign(empty, scope);
      else await removeDesign(open.id, scope);
    }
    // This move comes after every event and so exists only in the work left behind. Finding `x` at
    // 50 later proves that it arrived, even where the layer itself had been saved before.
    graph.updateNode(own, { x: 50 });
    // Minute 20 is earlier than the base at 30, as with a clock that was set back. States are
    // matched by being equal, not by which is later.
    await leave(kind, { ...open, title: 'Знак', updatedAt: at(20) }, scope, graph, bases);
    // Keys of left work start with `frestovane-left-designs`. Once none remains, the store can be
    // read for the outcome.
    await vi.waitFor(() => expect(Object.keys(localStorage).filter((key) => key.includes('left'))).toEqual([]), 20_000);
    const stored = await getDesign(open.id, scope);
    const found = stored && (await parseDesignBytes(stored.document.bytes));
    const layers = found?.getChildren(found.getPages()[0].id) ?? [];
    expect(layers.map(({ name }) => name).sort()).toEqual(edits);
    if (stored) expect(layers.find(({ name }) => name === 'own')?.x).toBe(50);
    // One title means that no copy was put beside the design. Where it was removed, the list must
    // stay empty, so the edits don't bring it back.
    expect((await listDesigns(scope)).map(({ title }) => title)).toEqual(stored ? ['Знак'] : []);
  });
});

test.each(['small', 'large'])(
  'the last edits of a %s design are there once where they got saved after all',
  async (kind) => {
    const scope = crypto.randomUUID();
    const open = await withLayer({ ...newDesign('Лого', await createDesignBytes()), updatedAt: at(10) }, 'first', 30);
    await saveDesign(open, scope);
    const graph = await parseDesignBytes(open.bytes);
    addLayer(graph, 'own');
    // The stored state has minute 32, while the work left has 31 and its base 30. It matches
    // neither date, though it already holds the layer, which must not be added twice.
    await saveDesign({ ...open, updatedAt: at(32), bytes: await serializeDesign(graph) }, scope);
    await leave(kind, { ...open, updatedAt: at(31) }, scope, graph, [open]);
    await vi.waitFor(() => expect(Object.keys(localStorage).filter((key) => key.includes('left'))).toEqual([]), 20_000);
    const found = await parseDesignBytes((await getDesign(open.id, scope))?.document.bytes ?? new Uint8Array());
    expect(found.getChildren(found.getPages()[0].id).map(({ name }) => name)).toEqual(['first', 'own']);
    expect(await listDesigns(scope)).toHaveLength(1);
  },
);

test.each(['small', 'large'])(
  'the last edits of a %s design that a page of an earlier studio has left are saved, too',
  async (kind) => {
    const scope = crypto.randomUUID();
    const open = await withLayer({ ...newDesign('Лого', await createDesignBytes()), updatedAt: at(10) }, 'first', 30);
    await saveDesign(open, scope);
    const graph = await parseDesignBytes(open.bytes);
    addLayer(graph, 'own');
    const { bytes, ...from } = open;
    const edits = designEditsSince(open.bytes, graph, {});
    // The two former shapes: a whole file with the dates of earlier states, or steps with the
    // files before and after. Neither says when it was left.
    const form =
      kind === 'small'
        ? { base64: bytesToBase64(await serializeDesign(graph)), earlierStates: [from.updatedAt] }
        : {
            steps: [
              { from, before: bytesToBase64(edits?.before ?? bytes), after: bytesToBase64(edits?.after ?? bytes) },
            ],
          };
    const place = 'frestovane-unsaved-designs';
    const left = { key: crypto.randomUUID(), scope, description: { ...from, updatedAt: at(31) }, ...form };
    // The entry is written by hand under the former name, and before the message, so that whoever
    // hears it finds the work there.
    localStorage.setItem(`${place}:${left.key}`, JSON.stringify(left));
    new BroadcastChannel(place).postMessage(null);
    const layers = async () => {
      const found = await parseDesignBytes((await getDesign(open.id, scope))?.document.bytes ?? new Uint8Array());
      return found.getChildren(found.getPages()[0].id).map(({ name }) => name);
    };
    // Nothing here can be awaited for the save, so the stored layers are read again until both are
    // there; the entry may go a little later.
    await vi.waitFor(async () => expect(await layers()).toEqual(['first', 'own']), 20_000);
    await expect.poll(() => localStorage.getItem(`${place}:${left.key}`)).toBeNull();
  },
);
