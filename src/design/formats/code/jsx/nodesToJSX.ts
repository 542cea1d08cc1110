import {
  boundPaintColors,
  colorToHex,
  type DesignNode,
  type DesignNodeType,
  getIconRecord,
  isIconGlyphEdited,
  matchesIconName,
  type SceneGraph,
} from '#design/scene';
import { getIconColor } from '../../icons/iconFrames';
import { buildTagPlan, type TagPlan } from '../kit/buildTagPlan';
import { jsxAst } from '../syntax/jsxAst';
import { children, type SyntaxNode } from '../syntax/SyntaxNode';
import { type JsxProperties, jsxAttributes, when } from './JsxProperties';
import { nodeProperties } from './nodeProperties';
import { textChildren } from './textChildren';

export interface JSXExportResult {
  readonly code: string;
  /** For each element of the code in its order the layer that it stands for; null for a part of a text. */
  readonly layerIds: readonly (string | null)[];
}

/** What a layer is called in code. Layers of other types are left out with all that they hold. */
export const NODE_ELEMENT_NAMES: Readonly<Partial<Record<DesignNodeType, string>>> = {
  FRAME: 'Frame',
  RECTANGLE: 'Rectangle',
  ROUNDED_RECTANGLE: 'Rectangle',
  ELLIPSE: 'Ellipse',
  TEXT: 'Text',
  LINE: 'Line',
  COMPONENT_SET: 'Frame',
  STAR: 'Star',
  POLYGON: 'Polygon',
  VECTOR: 'Vector',
  GROUP: 'Group',
  SECTION: 'Section',
  COMPONENT: 'Component',
  INSTANCE: 'Frame',
};

/** The layers as JSX, with a blank line between those that were chosen. */
export function nodesToJSX(nodeIds: readonly string[], graph: SceneGraph): JSXExportResult {
  const layerIds: (string | null)[] = [];
  const codes = nodeIds.flatMap((id) => {
    const node = graph.getNode(id);
    const [element] = node ? nodeElements({ graph, layerIds }, node, 0, noPlan) : [];
    // An unknown id or a layer without an element name adds no entry, so the join leaves no stray
    // blank lines.
    return element ? [jsxAst.printJSX(element)] : [];
  });
  return { code: codes.join('\n\n'), layerIds };
}

export function nodesToJSXCode(nodeIds: readonly string[], graph: SceneGraph): string {
  return nodesToJSX(nodeIds, graph).code;
}

/**
 * Where each walk starts. It can be shared, because merging builds new collections and doesn't
 * write to this one.
 */
const noPlan: TagPlan = { tags: new Map(), props: new Map(), flatten: new Set() };

interface JsxExport {
  readonly graph: SceneGraph;
  readonly layerIds: (string | null)[];
}

/**
 * Returns a list, because a flattened layer gives the elements of its children in its place, and a
 * layer without a name gives none.
 */
function nodeElements(job: JsxExport, node: DesignNode, depth: number, around: TagPlan): SyntaxNode[] {
  const { graph, layerIds } = job;
  // The layer's own plan is merged before anything is looked up, since it may concern the layer
  // itself.
  const plan = mergePlans(around, buildTagPlan(graph, node));
  const childElements = (level: number) =>
    graph.getChildren(node.id).flatMap((child) => nodeElements(job, child, level, plan));
  // The children move up to this layer's depth, and no id is noted, as no tag is printed for it.
  if (plan.flatten.has(node.id)) return childElements(depth);

  const icon = iconProperties(graph, node);
  const name = icon ? 'Icon' : (plan.tags.get(node.id) ?? NODE_ELEMENT_NAMES[node.type]);
  if (!name) return [];
  // This must come after the check of the name and before the children are built. Otherwise
  // `layerIds` would no longer match the order of the tags.
  layerIds.push(node.id);
  const planned = plan.props.get(node.id);
  // Planned properties with an `of` replace the layer's own and its children, as an icon's do.
  // Other planned properties are laid over the usual ones further down.
  const lone = icon ?? (planned && 'of' in planned ? planned : undefined);
  if (lone) return [jsxAst.element(name, jsxAttributes(lone), [], depth)];

  // A copy with the colours of bound variables. Both the properties and the text runs read it, so
  // runs are compared with the colour that is shown.
  const shown = { ...node, ...boundPaintColors(graph, node) };
  const attributes = jsxAttributes({ ...nodeProperties(graph, shown), ...planned });
  if (node.type !== 'TEXT') return [jsxAst.element(name, attributes, childElements(depth + 1), depth)];
  const content = textChildren(shown, depth);
  // One null for each element inside the text: a paragraph that holds one span adds two.
  for (let count = countElements(content.children); count > 0; count--) layerIds.push(null);
  return [jsxAst.element(name, attributes, content.children, depth, content.inline)];
}

/**
 * Entries of the inner plan win for the same layer. The outer plan stays as it was, so siblings
 * aren't affected.
 */
function mergePlans(around: TagPlan, own: TagPlan | undefined): TagPlan {
  if (!own) return around;
  return {
    tags: new Map([...around.tags, ...own.tags]),
    props: new Map([...around.props, ...own.props]),
    flatten: new Set([...around.flatten, ...own.flatten]),
  };
}

function countElements(nodes: readonly SyntaxNode[]): number {
  const elements = nodes.filter(({ type }) => type === 'JSXElement');
  return elements.reduce((count, element) => count + 1 + countElements(children(element, 'children')), 0);
}

/** An icon is one element, as long as nobody changed its picture. */
function iconProperties(graph: SceneGraph, node: DesignNode): JsxProperties | undefined {
  // An edited glyph is exported as an ordinary layer. The size is the shorter side, rounded, so 24
  // by 20.4 gives 20; black and a name that matches the icon's go unsaid.
  const icon = getIconRecord(node);
  if (!icon || isIconGlyphEdited(graph, node)) return undefined;
  const tint = getIconColor(graph, node);
  const color = tint ? colorToHex(tint) : undefined;
  return {
    name: icon.name,
    size: Math.round(Math.min(node.width, node.height)),
    color: when(color !== '#000000', color),
    label: when(!matchesIconName(node.name, icon.name), node.name),
  };
}
