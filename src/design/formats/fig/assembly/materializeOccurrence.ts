import { isDeepEqual } from '#basics';
import {
  type DesignNode,
  getSizingMode,
  type LayoutAxis,
  type Point,
  type SceneGraph,
  type SourceMetadata,
} from '#design/scene';
import { FIG_OVERRIDE_PROPERTIES } from '../components/overrideProperties';
import type { Occurrence } from '../instances/Occurrence';
import { convertNodeChange } from '../reading/convertNodeChange';
import { readSourceMetadata } from '../reading/source/readSourceMetadata';
import { assignmentScalesFor, bindingScalesFor } from '../reading/variableBindings';
import type { NodeChange } from '../schema/FigRecords';
import { addNode, type KnownIds, replaceFields } from './addNode';
import { applyPropertyClaims } from './applyPropertyClaims';
import { type ComponentRegistry, componentOf, type MaterializedLayers } from './componentRegistry';
import { findModels, type Model } from './findModels';
import { OverrideDrafts } from './OverrideDrafts';

export interface MaterializationOptions {
  readonly blobs: readonly Uint8Array[];
  readonly registry: ComponentRegistry;
  readonly knownIds: KnownIds;
  /** Layers that the design has already, which become these. */
  readonly existingNodes?: ReadonlyMap<Occurrence, DesignNode>;
}

/** Makes the layers of a component or an instance below `parentId`, each linked to the one that it follows. */
export function materializeOccurrence(
  graph: SceneGraph,
  parentId: string,
  occurrence: Occurrence,
  options: MaterializationOptions,
): MaterializedLayers {
  const materialization = new Materialization(graph, occurrence, options);
  const root = materialization.build(occurrence, parentId, undefined);
  return { root, nodes: materialization.finish() };
}

class Materialization {
  readonly #graph: SceneGraph;
  readonly #root: Occurrence;
  readonly #options: MaterializationOptions;
  readonly #models: ReadonlyMap<Occurrence, Model>;
  readonly #nodes: Map<Occurrence, DesignNode>;
  readonly #drafts = new OverrideDrafts();

  constructor(graph: SceneGraph, root: Occurrence, options: MaterializationOptions) {
    this.#graph = graph;
    this.#root = root;
    this.#options = options;
    this.#models = findModels(root, options.registry);
    this.#nodes = new Map(options.existingNodes);
  }

  build(occurrence: Occurrence, parentId: string, instance: DesignNode | undefined): DesignNode {
    const existing = this.#options.existingNodes?.get(occurrence);
    const node = this.#createNode(occurrence, parentId, existing);
    this.#nodes.set(occurrence, node);
    // A component inside another one is made on its own.
    if (existing?.type === 'COMPONENT' && occurrence !== this.#root) return node;
    if (instance) this.#keepChoices(occurrence, node, instance);
    const holder = node.type === 'INSTANCE' ? node : instance;
    const childIds = occurrence.children.map((child) => this.build(child, node.id, holder).id);
    if (childIds.some((id, k) => node.childIds[k] !== id)) this.#graph.updateNode(node.id, { childIds });
    return node;
  }

  finish(): MaterializedLayers['nodes'] {
    applyPropertyClaims(this.#graph, this.#nodes, this.#models, this.#drafts);
    for (const [{ record }, node] of this.#nodes) if (node.type === 'INSTANCE' && record) this.#keepLayoutMode(node);
    this.#drafts.write(this.#graph);
    return this.#nodes;
  }

  #createNode(occurrence: Occurrence, parentId: string, existing: DesignNode | undefined): DesignNode {
    const { nodeType, node } = convertNodeChange(occurrence.properties, this.#options.blobs, 'occurrence');
    if (nodeType === 'DOCUMENT' || nodeType === 'VARIABLE')
      throw new Error(`Cannot materialize ${nodeType} as an instance descendant`);
    const model = this.#models.get(occurrence);
    const { layoutScale = 1, derivedSize, variableBindingScales, mainComponentId, slotContentId } = occurrence;
    // What an instance has put into a slot keeps its name with every save, by which other versions of the file find it.
    const isOwnSlot = slotContentId !== undefined && occurrence.choices.includes('slotContent');
    Object.assign(node, {
      ...(isOwnSlot && { source: { ...node.source, id: slotContentId } }),
      ...(occurrence.record && { source: ownSource(occurrence.record, this.#options.blobs) }),
      variableAssignmentScales: assignmentScalesFor(mainComponentId === null ? 1 : layoutScale),
      componentScale: layoutScale,
      variableBindingScales: bindingScalesFor(node.boundVariables, layoutScale, variableBindingScales),
      // An instance within another one follows its model there, as long as both show the same component.
      componentId:
        mainComponentId === null || (model && !model.isSwapped)
          ? (model?.node.id ?? null)
          : componentOf(this.#options.registry, mainComponentId).root.id,
      ...(nodeType === 'TEXT' && derivedSize && { derivedLayout: { width: derivedSize.x, height: derivedSize.y } }),
    } satisfies Partial<DesignNode>);
    if (model) shareEqualStructures(node, model.node);
    if (model) Object.assign(node, samePlace(node, model.node));
    if (!existing) return addNode(this.#graph, node, parentId, occurrence, this.#options.knownIds);
    replaceFields(this.#graph, existing, node);
    return existing;
  }

  /** What somebody chose further outside stays when the component changes. */
  #keepChoices(occurrence: Occurrence, node: DesignNode, instance: DesignNode): void {
    if (occurrence.choices.includes('visible')) this.#drafts.set(instance, node, 'visible', node.visible);
    const model = this.#models.get(occurrence);
    if (!model?.isSwapped || node.type !== 'INSTANCE') return;
    this.#drafts.set(instance, node, 'sourceComponentId', model.node.id);
    this.#drafts.set(instance, node, 'componentId', node.componentId);
    this.#keepSizeOfPlace(node, instance);
  }

  /** What kind of layout an instance itself has is in its record, not among its overrides. */
  #keepLayoutMode(instance: DesignNode): void {
    const component = this.#graph.getNode(instance.componentId ?? '');
    if (!component) return;
    for (const field of layoutFields)
      if (!isDeepEqual(instance[field], component[field])) this.#drafts.set(instance, instance, field, instance[field]);
  }

  /** In files a chosen component is as large as the one that it stands in for. */
  #keepSizeOfPlace(node: DesignNode, instance: DesignNode): void {
    const component = this.#graph.getNode(node.componentId ?? '');
    if (!component) return;
    const scale = node.componentScale / component.componentScale;
    const keep = (field: 'width' | 'height', axis: LayoutAxis) => {
      const isResized = Math.abs(node[field] - component[field] * scale) > 0.01;
      if (isResized && getSizingMode(this.#graph, node, axis) === 'FIXED')
        this.#drafts.set(instance, node, field, node[field]);
    };
    keep('width', 'HORIZONTAL');
    keep('height', 'VERTICAL');
  }
}

/** All but how an instance's layers came to lie, which these know themselves. */
function ownSource(record: NodeChange, blobs: readonly Uint8Array[]): SourceMetadata {
  return readSourceMetadata({ ...record, derivedSymbolData: [] }, blobs);
}

const layoutFields = FIG_OVERRIDE_PROPERTIES.stackMode.scene;

/** Layers of instances differ from their components in little: what is the same takes no memory of its own. */
function shareEqualStructures(node: DesignNode, source: DesignNode): void {
  for (const [field, value] of Object.entries(node)) {
    if (typeof value !== 'object' || value === null || ownFields.has(field)) continue;
    const other: unknown = Reflect.get(source, field);
    if (value !== other && isDeepEqual(value, other)) Reflect.set(node, field, other);
  }
}

/** Files say twice where a layer lies, each time in 32 bits. It lies where its component has it, or else that would move it with the next edit. */
function samePlace(node: DesignNode, source: DesignNode): Partial<Point> {
  const isSame = (side: 'x' | 'y') => Math.abs(node[side] - source[side]) < 0.001;
  return { ...(isSame('x') && { x: source.x }), ...(isSame('y') && { y: source.y }) };
}

/** What changes in place, or is said of this very layer. */
const ownFields: ReadonlySet<string> = new Set(['childIds', 'source', 'instanceOverrides']);
