/*
 * Follows guides through writing, creating, moving and deleting, asking for the owners on both
 * pages after each round.
 */
import { expect, test } from 'vitest';
import { createRichDocument } from '../testing/createRichDocument';
import { guidesOnPage } from './guidesOnPage';

test('the owners of guides are found on the page where they lie', () => {
  const { graph, ids } = createRichDocument();
  const other = graph.addPage('Page 2');
  const guides = [{ id: 'guide:1', axis: 'x', position: 5 }] as const;
  // Written before the first question, so the first scan of the graph finds it; later changes
  // reach the kept set through events.
  graph.updateNode(ids.pageId, { guides });
  const ownerIds = () => [ids.pageId, other.id].map((page) => guidesOnPage(graph, page).map(({ id }) => id));
  expect(ownerIds()).toEqual([[ids.pageId], []]);
  graph.updateNode(ids.list, { guides });
  const frame = graph.createNode('FRAME', other.id, { guides });
  expect(ownerIds()).toEqual([[ids.pageId, ids.list], [frame.id]]);
  // The set keeps no pages: each question looks up where an owner lies now.
  graph.reparentNode(ids.list, other.id);
  graph.updateNode(ids.pageId, { guides: [] });
  graph.deleteNode(frame.id);
  expect(ownerIds()).toEqual([[], [ids.list]]);
});
