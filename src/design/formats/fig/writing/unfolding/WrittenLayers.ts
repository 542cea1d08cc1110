import { type DesignNode, isSlotAssigned, type SceneGraph } from '#design/scene';
import { type FigGuid, guidToString, parseGuid } from '../../identifiers/figGuid';
import type { AssignmentDiagnostic, PathDiagnostic } from '../../instances/ExpansionOptions';
import { expandSource } from '../../instances/expandSource';
import type { Occurrence } from '../../instances/Occurrence';
import { resolveSharedStyles } from '../../reading/resolveSharedStyles';
import {
  createResourceResolver,
  type ResourceReference,
  type ResourceResolver,
} from '../../records/createResourceResolver';
import { DecodingMapView } from '../../records/DecodingMapView';
import { mapParts } from '../../records/mapParts';
import { definedFields } from '../../records/recordFields';
import { completeProperties } from '../../records/resolveAssetReferences';
import type { SourceIndex } from '../../records/SourceIndex';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { nodeGuidForWrite } from '../identity/nodeGuids';
import { mapToFigmaType } from '../look/writtenNodeTypes';

/** An instance as whoever opens the file will see it. */
export interface UnfoldedInstance {
  readonly root: Occurrence;
  /** Its overrides of layers that it doesn't have. */
  readonly unresolved: readonly (PathDiagnostic | AssignmentDiagnostic)[];
}

/** The layers of the file that is being written, each by its record. These are written when somebody asks for them, and once. */
export class WrittenLayers {
  readonly #context: FigWriteContext;
  readonly #write: (node: DesignNode) => Fig.NodeChange;
  readonly #resolve: ResourceResolver;
  readonly #nodes = new Map<string, DesignNode>();
  readonly #resourceIds: ReadonlyMap<string, string>;
  readonly #records = new Map<DesignNode, Fig.NodeChange>();
  readonly #children = new Map<DesignNode, readonly Fig.NodeChange[]>();
  readonly #index: SourceIndex;

  constructor(context: FigWriteContext, write: (node: DesignNode) => Fig.NodeChange) {
    this.#context = context;
    this.#write = write;
    for (const node of layersWithRecords(context.graph, context.graph.rootId)) {
      const guid = nodeGuidForWrite(context, node.id);
      if (guid) this.#nodes.set(guidToString(guid), node);
    }
    const { varIdToGuid, modeIdToGuid } = context;
    this.#resourceIds = new Map([...varIdToGuid, ...modeIdToGuid].map(([id, guid]) => [guidToString(guid), id]));
    this.#resolve = createResourceResolver(publishedResources(context));
    this.#index = {
      sources: new DecodingMapView(this.#nodes, (node) => this.#recordOf(node)),
      children: new DecodingMapView(this.#nodes, (node) => this.#childrenOf(node)),
    };
  }

  /** The layer that the file calls so. */
  nodeOf(guid: string): DesignNode | undefined {
    return this.#nodes.get(guid);
  }

  /** By what layers know the shared style that the file calls so. */
  styleIdOf(guid: string): string {
    const style = this.#nodes.get(guid);
    return style ? (style.source.id ?? style.id) : guid;
  }

  /** The same for variables, collections and modes. */
  resourceIdOf(guid: string): string {
    return this.#resourceIds.get(guid) ?? guid;
  }

  unfold(instance: DesignNode, record: Fig.NodeChange): UnfoldedInstance {
    this.#records.set(instance, this.#asRead(instance, record));
    const unresolved: (PathDiagnostic | AssignmentDiagnostic)[] = [];
    const note = (diagnostic: PathDiagnostic | AssignmentDiagnostic) => void unresolved.push(diagnostic);
    const pass = () => {};
    const root = expandSource(this.#index, guidToString(this.#guidOf(instance)), 'INSTANCE', {
      onUnresolvedProperty: note,
      onUnresolvedAssignment: note,
      onMissingComponent: pass,
      onMissingSlotContent: pass,
    });
    return { root, unresolved };
  }

  #guidOf({ id }: DesignNode): FigGuid {
    const guid = nodeGuidForWrite(this.#context, id);
    if (!guid) throw new Error(`Layer ${id} is not in the design`);
    return guid;
  }

  #recordOf(node: DesignNode): Fig.NodeChange {
    const known = this.#records.get(node);
    if (known) return known;
    // Of what lies around components, only the name is asked for.
    const isShown = node.type === 'COMPONENT_SET' || isUsedElsewhere(this.#context.graph, node);
    const written = isShown ? this.#write(node) : { type: mapToFigmaType(node.type), name: node.name };
    // Writing an instance has unfolded it.
    const record = this.#records.get(node) ?? this.#asRead(node, written);
    this.#records.set(node, record);
    return record;
  }

  #childrenOf(node: DesignNode): readonly Fig.NodeChange[] {
    const known =
      this.#children.get(node) ?? writtenChildren(this.#context.graph, node).map((each) => this.#recordOf(each));
    this.#children.set(node, known);
    return known;
  }

  #withStyles(record: Fig.NodeChange): Fig.NodeChange {
    const styled = { ...record };
    resolveSharedStyles((id) => this.#index.sources.get(id), styled, noKeys);
    return styled;
  }

  /** With what the record's place gives it, and with identifiers for what it only names by a key. */
  #asRead(node: DesignNode, record: Fig.NodeChange): Fig.NodeChange {
    const parent = this.#context.graph.parentOf(node);
    const named = withGuids(record, this.#resolve);
    const { symbolOverrides } = named.symbolData ?? {};
    return {
      ...this.#withStyles(named),
      ...(symbolOverrides && {
        symbolData: {
          ...named.symbolData,
          symbolOverrides: symbolOverrides.map((override) => this.#withStyles(override)),
        },
      }),
      ...completeProperties(record),
      guid: this.#guidOf(node),
      ...(parent && { parentIndex: { guid: this.#guidOf(parent), position: '' } }),
    };
  }
}

/** All references have identifiers by then. */
const noKeys: ReadonlyMap<string, string> = new Map();

/** The layers in a node that get a record of their own in it. */
export function writtenChildren(graph: SceneGraph, node: DesignNode): readonly DesignNode[] {
  if (node.type === 'INSTANCE') return [];
  return graph.getChildren(node.id).filter(({ internalOnly, sharedStyleType }) => !internalOnly && !sharedStyleType);
}

/** Whether other layers follow this one: a shared style, or what instances show, be it in a component or in what was put into a slot. */
export function isUsedElsewhere(graph: SceneGraph, { id, sharedStyleType }: DesignNode): boolean {
  const isShown = (each: DesignNode) => each.type === 'COMPONENT' || isSlotAssigned(graph, each);
  return sharedStyleType !== null || graph.closest(id, isShown) !== undefined;
}

/** All but what instances show. What they have put into slots is their own. */
function* layersWithRecords(graph: SceneGraph, id: string, isShown = false): Generator<DesignNode> {
  for (const child of graph.getChildren(id)) {
    const isOwn = !isShown || isSlotAssigned(graph, child);
    if (isOwn) yield child;
    yield* layersWithRecords(graph, child.id, !isOwn || child.type === 'INSTANCE');
  }
}

/** What has a key of its own, by which other files know it. */
function publishedResources({ graph, nodeIdToGuid, varIdToGuid }: FigWriteContext): readonly Fig.NodeChange[] {
  const styles = [...graph.getAllNodes()].filter(({ sharedStyleType }) => sharedStyleType);
  const variables = [...graph.variables.values(), ...graph.variableCollections.values()];
  return [
    ...styles.map(({ id, source }): Fig.NodeChange => {
      const { key, version }: Fig.NodeChange = source.fig.rawNodeFields; // kept as it was read
      return definedFields<Fig.NodeChange>({ key, version, guid: nodeIdToGuid.get(id) });
    }),
    ...variables.map(({ id, key, version }) =>
      definedFields<Fig.NodeChange>({ key, version, guid: varIdToGuid.get(id) }),
    ),
  ];
}

const naming = [
  'styleIdForFill',
  'styleIdForStrokeFill',
  'styleIdForText',
  'styleIdForEffect',
  'styleIdForGrid',
  'fillPaints',
  'strokePaints',
  'textData',
  'symbolData',
  'variableConsumptionMap',
  'parameterConsumptionMap',
  'variableModeBySetMap',
] as const satisfies readonly (keyof Fig.NodeChange)[];

function withGuids(record: Fig.NodeChange, resolve: ResourceResolver): Fig.NodeChange {
  const named = naming.flatMap((field) => {
    const value = withGuidsIn(record[field], resolve);
    return value === record[field] ? [] : [[field, value] as const];
  });
  return named.length ? { ...record, ...Object.fromEntries(named) } : record;
}

function withGuidsIn(value: unknown, resolve: ResourceResolver): unknown {
  if (typeof value !== 'object' || value === null || ArrayBuffer.isView(value)) return value;
  if ('assetRef' in value) {
    const reference = value as ResourceReference; // nothing else has an asset
    const id = reference.guid ? undefined : resolve(reference);
    return id === undefined ? value : { ...value, guid: parseGuid(id) };
  }
  return mapParts(value, (part) => withGuidsIn(part, resolve));
}
