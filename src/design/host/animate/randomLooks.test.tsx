/*
 * Draws random designs from fixed seeds in three ways and compares the pictures: the renderer's
 * PNG, the exported SVG and the SVG of the animation made from the same graph. The PNG is the
 * measure for both others. Fonts are loaded and groups fitted before anything is drawn, since all
 * three read that one graph.
 */
import { expect, test } from 'vitest';
import { projectToSvg } from '#animation/document';
import { createEditor } from '#design/editor';
import { createTestRenderer } from '#design/editor/testing';
import { computeGroupFit, renderNodesToSVG } from '#design/formats';
import { booleanBounds, editableSvgOutlines, renderNodesToImage, svgOutlines } from '#design/render';
import { prepareTexts } from '../shell/prepareTexts';
import { designToAnimationProject } from './designToAnimationProject';
import { shareOfOtherPixels } from './testing/pictures';
import { createRandomLook, describeLook } from './testing/randomLook';

// Each of these looked otherwise once: its gradients, dashes, arrows, glass, shadows beside its strokes or on faint letters, or what it
// blends in groups.
test.each([
  7, 8, 149, 182, 274, 376, 398, 416, 764, 5017, 5061, 5094, 5121, 5167, 5217, 5268, 6003, 6015, 6047, 6124, 6266, 7035,
  7158, 10119, 10173, 11004,
])('a design of any look is the same as an SVG and as an animation (design %i)', async (seed) => {
  await prepareTexts();
  const renderer = await createTestRenderer();
  const { graph, frameId } = createRandomLook(seed);
  const editor = createEditor({ graph });
  editor.select([frameId]);
  const { state, loadFontsForNodes } = editor;
  await loadFontsForNodes([...graph.nodes.keys()]);
  // The look comes with its groups fitted already, but without a renderer to ask. Here the bounds
  // of boolean shapes are the renderer's.
  computeGroupFit(graph, [...graph.nodes.keys()], { booleanBounds: (node) => booleanBounds(renderer, node, graph) });
  const png = renderNodesToImage(renderer, graph, state.currentPageId, [frameId], { format: 'PNG', scale: 1 });
  // Other programs have their own fonts.
  const outlines = { ...editableSvgOutlines(renderer, graph), text: svgOutlines(renderer, graph).text };
  const svg = renderNodesToSVG(graph, [frameId], { outlines }) ?? '';
  const { project } = await designToAnimationProject({ graph, state, loadFontsForNodes, renderer }, '');
  // The conversion is handed the renderer too, so this has to wait until it is done.
  renderer.destroy();
  const drawn = URL.createObjectURL(new Blob([png?.slice() ?? '']));
  for (const markup of [svg, projectToSvg(project, 0)]) {
    const shown = URL.createObjectURL(new Blob([markup], { type: 'image/svg+xml' }));
    // The share counts colour values, not pixels: 200 × 300 × 4 = 240,000, so at most 479 may be
    // off.
    expect(await shareOfOtherPixels([drawn, shown]), describeLook(graph, frameId)).toBeLessThan(0.002);
  }
});
