/*
 * Puts one named rectangle into a group, changes both, and compares the names of the shapes
 * reported as cut. The cases separate a lasting cut at the sticker's edge from a passing one, from
 * one inside the sticker and from shapes that don't show.
 */
import { expect, test } from 'vitest';
import { createLayer, createProject, groupLayersIntoComposition, type Layer } from '#animation/document';
import { keys } from '../../testing/vectorScenes';
import { cutShapes } from './cutShapes';

const sticker = { ...createProject(), width: 512, height: 512, background: 'transparent' };
const name = createLayer('rectangle', sticker, { name: 'Name', width: 300 });
const scaled = (scale: number) => (group: Layer) => ({ ...group, scaleX: scale, scaleY: scale });

// While the waiting name is at x = -400, its 300 pixels end at -250, outside the group, so those
// moments count neither as shown nor as cut.
test.each<[string, Partial<Layer>, (group: Layer) => Layer, string[]]>([
  ['has room', {}, scaled(1), []],
  ['has become too long for its group', { width: 600 }, scaled(1), ['Name']],
  ['is cut within the sticker', { width: 600 }, scaled(0.8), []],
  ['flies in', { tracks: { x: keys([0, -100], [0.5, 256]) } }, scaled(1), []],
  ['waits outside for a while', { tracks: { x: keys([0, -400], [2, -400], [2.3, 256]) } }, scaled(1), []],
  ['is hidden', { width: 600, visible: false }, scaled(1), []],
])('a name that %s', (_, changes, place, expected) => {
  const { project } = groupLayersIntoComposition({ ...sticker, layers: [name] }, [name.id]);
  // The changes follow the grouping, so the group is made for the name as it was.
  const compositions = project.compositions?.map((group) => ({
    ...group,
    layers: group.layers.map((layer) => ({ ...layer, ...changes })),
  }));
  const cut = cutShapes({ ...project, ...(compositions && { compositions }), layers: project.layers.map(place) });
  expect(cut.map((layer) => layer.name)).toEqual(expected);
});
