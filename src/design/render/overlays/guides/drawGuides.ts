import { type Color, type DesignNode, type Guide, guidesOnPage } from '#design/scene';
import type { OverlayContext } from '../OverlayContext';
import { strokeLine } from '../strokeOnPixels';
import { guideScreenSegment } from './guideSegments';

/** The ruler guides of the page and of the frames on it, and the one that is being dragged. */
export function drawGuides(context: OverlayContext): void {
  const { graph, state, viewport } = context;
  const { preview, hovered, selected } = state.guides;
  const view = { ...state, ...viewport };
  const draw = (owner: DesignNode, guide: Pick<Guide, 'axis' | 'position'>, color: Color) => {
    const { x1, y1, x2, y2 } = guideScreenSegment(graph, owner, guide, view);
    // A page's guides are a little stronger.
    strokeLine(context, [x1, y1, x2, y2], color, { width: owner.type === 'CANVAS' ? 2 : 1 });
    return { x: x1, y: y1 };
  };
  for (const owner of guidesOnPage(graph, state.currentPageId)) {
    for (const guide of owner.guides) {
      const isNamed = (ref: typeof hovered) => ref?.ownerId === owner.id && ref.guideId === guide.id;
      if (isNamed(preview?.source ?? null)) continue;
      draw(owner, guide, isNamed(selected) ? selectedColor : isNamed(hovered) ? hoveredColor : idleColor);
    }
  }
  const owner = preview && graph.getNode(preview.ownerId);
  if (!owner) return;
  const { x, y } = draw(owner, preview, selectedColor);
  if (owner.type === 'CANVAS') return;
  // Across the view, so that it can be lined up with what lies outside the frame.
  const { width, height } = viewport;
  strokeLine(context, preview.axis === 'x' ? [x, 0, x, height] : [0, y, width, y], selectedColor, { dash: [3, 4] });
}

const idleColor: Color = { r: 0.85, g: 0.29, b: 0.2, a: 0.78 };
const hoveredColor: Color = { r: 0.96, g: 0.4, b: 0.26, a: 1 };
const selectedColor: Color = { r: 0.1, g: 0.45, b: 0.95, a: 1 };
