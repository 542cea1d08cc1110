/*
 * Nests a rectangle in six turned groups and checks both the box around it and that its outline is
 * asked for a single time.
 */
import { expect, test, vi } from 'vitest';
import { createLayer, createProject, groupLayersIntoComposition } from '#animation/document';
import { polygonContour } from '#basics';
import { type KnownOutlines, paintedBounds } from './paintedBounds';

test('an outline is worked out once, however many groups lie around it, and turns with all of them', () => {
  const empty = { ...createProject(), width: 100, height: 100, background: 'transparent' };
  const layer = createLayer('rectangle', empty, { x: 50, y: 50, width: 40, height: 20 });
  let project = { ...empty, layers: [layer] };
  // Six turns of 15° make 90°, so the 40 × 20 rectangle around (50, 50) ends up 20 wide and 40
  // high: 40 to 60 across and 30 to 70 down.
  for (let depth = 0; depth < 6; depth++) {
    const grouped = groupLayersIntoComposition(project, [project.layers[0].id]).project;
    project = { ...project, ...grouped, layers: grouped.layers.map((group) => ({ ...group, rotation: 15 })) };
  }
  const outline = polygonContour([
    [-20, -10],
    [20, -10],
    [20, 10],
    [-20, 10],
  ]);
  // With a reach of 0, no stroke widens the expected box.
  const outlinesAt = vi.fn<KnownOutlines>(() => ({ contours: [outline], reach: 0 }));
  const box = paintedBounds(project.layers[0], 0, project, outlinesAt);
  expect(outlinesAt).toHaveBeenCalledTimes(1);
  for (const [side, place] of Object.entries({ minX: 40, maxX: 60, minY: 30, maxY: 70 }))
    expect(box?.[side as 'minX']).toBeCloseTo(place);
});
