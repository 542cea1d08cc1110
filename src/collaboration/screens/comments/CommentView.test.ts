/*
 * Checks that a comment loses its target when the layer is deleted, but not when it merely moves
 * into a group.
 */
import { expect, test } from 'vitest';
import { groupLayersIntoComposition } from '#animation/document';
import { sharedStar } from '#collaboration/document/testing';
import { anna } from '../testing/openTestPanel';
import { commentView } from './CommentView';

const project = sharedStar();

test.each([
  ['is there', project, false],
  ['was grouped', groupLayersIntoComposition(project, ['star', 'box']).project, false],
  ['was deleted', { ...project, layers: project.layers.slice(1) }, true],
])('a comment knows whether its layer %s', (_, now, targetDeleted) => {
  const said = {
    id: 'a',
    text: 'Ярче',
    author: anna,
    createdAt: '',
    resolved: false,
    removed: false,
    blocked: false,
    replies: [],
  };
  // The anchor names no composition, though the grouped star lies in a nested one, so the second
  // case needs a search through all layers. In the third, slice(1) drops the star, which
  // sharedStar puts first.
  const comment = { ...said, anchor: { timeTick: 0, layerId: 'star', keyframeId: 'first' } };
  expect(commentView(comment, now)).toMatchObject({ targetDeleted });
});
