/*
 * Tests the fitting of groups on small scenes built in a real scene graph. The first follows one
 * record through fitting, taking back and doing again, comparing absolute bounds at each stage;
 * the others cover groups that must stay as they are.
 */
import { expect, test } from 'vitest';
import { SceneGraph } from '#design/scene';
import { applyGroupFit, computeGroupFit, revertGroupFit } from './computeGroupFit';

test('groups take the size of what they hold, and can have their old one back', () => {
  const graph = new SceneGraph();
  const page = graph.getPages()[0].id;
  const box = { width: 20, height: 20 };
  const outer = graph.createNode('GROUP', page, { x: 100 }).id;
  const inner = graph.createNode('GROUP', outer).id;
  const empty = graph.createNode('GROUP', outer, { name: 'Empty' }).id;
  const shape = graph.createNode('RECTANGLE', inner, { x: 10, y: 10, ...box }).id;
  const turned = graph.createNode('GROUP', outer, { x: 10, y: 10, ...box, rotation: 45 }).id;
  const tilted = graph.createNode('RECTANGLE', turned, { x: 5, ...box }).id;
  const mask = graph.createNode('RECTANGLE', inner, { x: 10, y: 10, ...box, isMask: true }).id;
  // Far wider than the rest, but it comes after the mask in the same group, so it must not widen
  // `inner`.
  const masked = graph.createNode('RECTANGLE', inner, { width: 900 }).id;
  // Rounded to six decimals, because turning by 45 degrees leaves tiny errors that an exact
  // comparison would report.
  const placeOf = (id: string) =>
    Object.fromEntries(
      Object.entries(graph.getAbsoluteBounds(id)).map(([side, value]) => [side, Math.round(value * 1e6) / 1e6]),
    );
  // Groups first, then shapes: `slice(3)` below picks those that must not move. `empty` is left
  // out, since fitting removes it.
  const all = [outer, inner, turned, shape, tilted, mask, masked];
  const before = all.map(placeOf);
  // A copy, so that changes to the node's own list can't alter what is compared later.
  const children = [...(graph.getNode(outer)?.childIds ?? [])];

  const record = computeGroupFit(graph, [inner, empty, turned]);
  const after = all.map(placeOf);
  // `outer` lies at 100 and the shape at 10 within it, hence 110.
  expect(placeOf(inner)).toEqual({ x: 110, y: 10, width: 20, height: 20 });
  expect(placeOf(turned)).toEqual(placeOf(tilted));
  expect(after.slice(3)).toEqual(before.slice(3));
  expect(graph.getNode(empty)).toBeUndefined();
  expect(computeGroupFit(graph, [inner])).toBeNull();

  if (!record) throw new Error('Nothing changed');
  revertGroupFit(graph, record);
  // The order of the children shows that the removed group returned to its place between `inner`
  // and `turned`.
  expect([all.map(placeOf), graph.getNode(outer)?.childIds]).toEqual([before, children]);
  expect(graph.getNode(empty)).toMatchObject({ name: 'Empty', parentId: outer });
  applyGroupFit(graph, record);
  expect([all.map(placeOf), graph.getNode(empty)]).toEqual([after, undefined]);
});

test('a group stays as large as its variable says', () => {
  const graph = new SceneGraph();
  const group = graph.createNode('GROUP', graph.getPages()[0].id, { width: 90, boundVariables: { width: 'wide' } });
  graph.createNode('RECTANGLE', group.id);
  expect([computeGroupFit(graph, [group.id]), group.width]).toEqual([null, 90]);
});

test('a slot stays when nothing is left in it', () => {
  const graph = new SceneGraph();
  const slot = graph.createNode('GROUP', graph.getPages()[0].id, {
    componentPropertyReferences: [{ propertyId: 'content', field: 'SLOT_CONTENT' }],
  });
  // Without the property reference, this childless group would be removed and a record returned.
  expect(computeGroupFit(graph, [slot.id])).toBeNull();
  expect(graph.getNode(slot.id)).toBe(slot);
});
