/*
 * Turns Figma nodes into a UI kit without going through SVG. Each node is cloned, simplified and
 * walked as a tree; every visible solid paint on a node's outline becomes one path layer, with the
 * transforms and opacities of its ancestors already worked in. What was lost on the way is
 * gathered over all nodes and handed back beside the kit.
 */
import { createProject, type Layer, pathLayerFromContours } from '#animation/document';
import { type Affine, colorToHex, identity, joinAffines } from '#basics';
import { parseSvgPathData, placeContours } from '#svg';
import type { UiKit, UiKitComponent } from '../../kits/UiKit';
import type { FigmaApi, FigmaNode, FigmaPaint, FigmaPath } from './FigmaApi';
import { wholeSide } from './makeTransfer';
import { simplifyNode } from './simplifyNode';

/** Frames and components as a UI kit, every shape of them a layer. The design itself stays as it is. */
export function makeUiKit(figma: FigmaApi, name: string, nodes: readonly FigmaNode[]) {
  // A set, so that the same sentence from several nodes is told once.
  const warnings = new Set<string>();
  const components = nodes.map((node, k): UiKitComponent => {
    const copy = node.clone();
    try {
      for (const warning of simplifyNode(copy, figma)) warnings.add(warning);
      const title = node.name.trim().slice(0, 100) || `Figma ${k + 1}`;
      // Only the canvas is rounded, the shapes keep their size: a copy 100.4 wide gets a canvas of
      // 101, one 8 wide gets 16.
      const empty = { ...createProject(title), width: wholeSide(copy.width), height: wholeSide(copy.height) };
      // Starts from `identity` and leaves out the node's own `relativeTransform`, so that a
      // component begins at 0, 0 wherever it stood in the design. Layers count opacity up to 100,
      // Figma up to 1.
      const layers = shapesOf(figma, copy, identity, 100).map(({ contours, look }) =>
        pathLayerFromContours(contours, empty, look),
      );
      return { id: `component-${k + 1}`, name: title, project: { ...empty, background: 'transparent', layers } };
    } finally {
      // Also when a shape can't be read; otherwise the clone would stay in the user's design.
      copy.remove();
    }
  });
  const kit: UiKit = {
    format: 'frestovane-kit',
    schemaVersion: 1,
    metadata: {
      id: `figma-${Date.now()}`,
      name: name.trim().slice(0, 80) || 'Figma',
      description: '',
      author: 'Figma',
      version: '1.0.0',
    },
    components,
  };
  return { kit, warnings: [...warnings] };
}

interface FoundShape {
  contours: ReturnType<typeof placeContours>;
  look: Partial<Layer>;
}

/** All that a node draws, from the bottom up. `outside` is the transform that it stands in. */
function shapesOf(figma: FigmaApi, node: FigmaNode, outside: Affine, opacity: number): FoundShape[] {
  // Hides the children as well, since they are never reached.
  if (!node.visible) return [];
  // A text without outlines is turned into a vector that has them. The name is still taken from
  // the text node.
  const part = node.type === 'TEXT' && !node.fillGeometry?.length ? figma.flatten([node]) : node;
  // Multiplies down the tree: a half-transparent child in a half-transparent frame has 100 × 0.5 ×
  // 0.5 = 25.
  const shown = opacity * (part.opacity ?? 1);
  // Each paint repeats all the paths, so two fills give two layers, one over the other. Fills that
  // are `mixed` are no array and give none.
  const paint = (paths: readonly FigmaPath[] = [], paints: FigmaNode['fills']) =>
    (Array.isArray(paints) ? (paints as readonly FigmaPaint[]) : []).flatMap((each): FoundShape[] => {
      const contours = paths.flatMap(({ data }) => placeContours(parseSvgPathData(data), outside));
      if (!each.color || each.visible === false || !contours.length) return [];
      // There are contours by now, so `paths[0]` exists. Spreading `false` below adds nothing,
      // which leaves the layer's own default.
      const fillRule = paths[0].windingRule === 'EVENODD' && ({ fillRule: 'evenodd' } as const);
      const name = node.name.trim().slice(0, 100) || 'Figma';
      const look = {
        name,
        fill: colorToHex([each.color.r, each.color.g, each.color.b]),
        stroke: 'none',
        opacity: shown * (each.opacity ?? 1),
        ...fillRule,
      };
      return [{ contours, look }];
    });
  const children = (part.children ?? []).flatMap((child) => {
    // From Figma's rows to the column order of `Affine`; joined with `outside`, it places the
    // child's points on the component's canvas.
    const [[a, c, e], [b, d, f]] = child.relativeTransform;
    return shapesOf(figma, child, joinAffines(outside, [a, b, c, d, e, f]), shown);
  });
  // The order is the stacking: fills at the bottom, children over them, the node's own strokes on
  // top.
  return [...paint(part.fillGeometry, part.fills), ...children, ...paint(part.strokeGeometry, part.strokes)];
}
