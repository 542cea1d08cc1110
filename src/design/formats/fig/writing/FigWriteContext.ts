import {
  bytesToHex,
  type ComponentPropertyDefinition,
  type DesignNode,
  type PathCommand,
  type PluginDataEntry,
  type SceneGraph,
} from '#design/scene';
import type { FigGuid } from '../identifiers/figGuid';
import type * as Fig from '../schema/FigRecords';
import { type FigWriteRuntime, NO_TEXT_SHAPING } from './text/FigWriteRuntime';
import type { WrittenLayers } from './unfolding/WrittenLayers';

/** What all records of one save share: who has which identifier, and the bytes that records name by number. */
export interface FigWriteContext {
  readonly graph: SceneGraph;
  readonly runtime: FigWriteRuntime;
  readonly blobs: Uint8Array[];
  /** The numbers of blobs that are written once for all who have the same bytes, by these as hexadecimal text. */
  readonly blobIndexByHex: Map<string, number>;

  readonly nodeIdToGuid: Map<string, FigGuid>;
  /** The identifiers of collections and variables. */
  readonly varIdToGuid: Map<string, FigGuid>;
  readonly modeIdToGuid: Map<string, FigGuid>;
  readonly propertyIdToGuid: Map<string, FigGuid>;
  /** All identifiers that are taken, as texts. */
  readonly assignedGuidValues: Set<string>;
  /** The next new identifier's number. */
  readonly localIdCounter: { value: number };
  /** Which node owns each record of the file that the design came from. Absent: each node the one that it names. */
  readonly recordOwners?: ReadonlyMap<string, string>;

  readonly componentPropertyDefinitionsById: ReadonlyMap<string, ComponentPropertyDefinition>;
  /** What is written in place of a node's own plugin data. */
  readonly pluginDataOverrides: ReadonlyMap<string, readonly PluginDataEntry[]>;
  /** Digests of the fonts, by family, "|" and style. Absent: no text is written as it was set. */
  readonly fontDigestMap?: ReadonlyMap<string, Uint8Array>;
  /** Takes what instances have in their slots. Absent: that isn't written. */
  readonly slotContentRecords?: Fig.NodeChange[];
  readonly orderKeys: ReadonlyMap<string, string>;
  /** Without the places of letters, which are the most of a long text and can be worked out again. */
  readonly isLean: boolean;
  /** Hears of each field that an instance's layer will have otherwise once the file is opened. */
  readonly onLost?: (field: string) => void;
  /** False for single records. */
  readonly writeChildren: boolean;

  /** Answers worked out before. */
  readonly remembered: {
    readonly resolvedNodes: Map<DesignNode, DesignNode>;
    /** What of their old records no longer holds. */
    readonly staleFields: Map<DesignNode, ReadonlySet<string>>;
    readonly childKeys: Map<string, ReadonlyMap<string, string>>;
    styleReferences?: ReadonlyMap<string, Fig.StyleId>;
    styleNodeIds?: ReadonlyMap<string, string>;
    /** The blobs of letters, by the outlines that the fonts give for them. */
    readonly outlineBlobs: Map<readonly PathCommand[], number>;
    /** The overrides of instances in the file that these came from, by the layers' ids. */
    readonly overrides: Map<string, Fig.NodeChange>;
    /** Of layers that instances show, too. */
    readonly records: Map<DesignNode, Fig.NodeChange>;
    layers?: WrittenLayers;
  };
}

export function createFigWriteContext(
  graph: SceneGraph,
  parts: Partial<Omit<FigWriteContext, 'graph' | 'remembered'>> = {},
): FigWriteContext {
  return {
    graph,
    runtime: NO_TEXT_SHAPING,
    blobs: [],
    blobIndexByHex: new Map(),
    nodeIdToGuid: new Map(),
    varIdToGuid: new Map(),
    modeIdToGuid: new Map(),
    propertyIdToGuid: new Map(),
    assignedGuidValues: new Set(),
    localIdCounter: { value: 1 },
    componentPropertyDefinitionsById: propertyDefinitionsById(graph),
    pluginDataOverrides: new Map(),
    orderKeys: new Map(),
    isLean: false,
    writeChildren: true,
    remembered: {
      resolvedNodes: new Map(),
      staleFields: new Map(),
      childKeys: new Map(),
      outlineBlobs: new Map(),
      overrides: new Map(),
      records: new Map(),
    },
    ...parts,
  };
}

/** Where several components define a property, the first definition counts. */
function propertyDefinitionsById(graph: SceneGraph): ReadonlyMap<string, ComponentPropertyDefinition> {
  const definitions = new Map<string, ComponentPropertyDefinition>();
  for (const { componentPropertyDefinitions } of graph.getAllNodes())
    for (const definition of componentPropertyDefinitions)
      if (!definitions.has(definition.id)) definitions.set(definition.id, definition);
  return definitions;
}

/** The number of these bytes among the blobs, where they are written only once. */
export function blobIndexOf({ blobs, blobIndexByHex }: FigWriteContext, bytes: Uint8Array): number {
  const key = bytesToHex(bytes);
  const known = blobIndexByHex.get(key);
  if (known !== undefined) return known;
  blobIndexByHex.set(key, blobs.length);
  return blobs.push(bytes) - 1;
}
