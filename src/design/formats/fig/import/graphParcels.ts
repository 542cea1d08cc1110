/*
 * Takes a design apart for another thread and puts it together there. Packing keeps of each node
 * only what differs from its type's defaults, and one packer gathers the bytes of all nodes into
 * the piece that the head carries. The receiver needs the head first: it brings the bytes that the
 * nodes' places point into, and its empty map replaces the one that nodes are added to.
 */
import { isDeepEqual } from '#basics';
import {
  type DesignNode,
  type DesignNodeType,
  type EnabledLibrary,
  SceneGraph,
  type Variable,
  type VariableCollection,
} from '#design/scene';
import { blankNode, usualNode } from '../records/blankNode';
import { BytesPacker, BytesUnpacker } from './PackedBytes';

/** A design on its way to another thread: first all but its nodes, then these in parcels, so that taking over each of them is short. */
export type GraphParcel = GraphHead | { readonly nodes: readonly NodeParcel[] };

interface GraphHead {
  readonly rootId: string;
  readonly bytes: Uint8Array<ArrayBuffer>;
  readonly images: ReadonlyMap<string, Uint8Array<ArrayBuffer>>;
  readonly variables: ReadonlyMap<string, Variable>;
  readonly variableCollections: ReadonlyMap<string, VariableCollection>;
  readonly activeMode: ReadonlyMap<string, string>;
  readonly instanceIndex: ReadonlyMap<string, ReadonlySet<string>>;
  readonly enabledLibraries: ReadonlyMap<string, EnabledLibrary>;
  readonly figKiwiVersion: number | null;
  readonly figSchemaDeflated: Uint8Array | null;
  readonly documentColorSpace: SceneGraph['documentColorSpace'];
}

/** A node's fields that differ from the defaults of its type. */
type NodeParcel = readonly [type: DesignNodeType, fields: Partial<DesignNode>];

/** So many values are taken over within a few milliseconds. */
const valuesInParcel = 20_000;

export function packGraph(graph: SceneGraph): readonly GraphParcel[] {
  const packer = new BytesPacker();
  const parcels: NodeParcel[][] = [];
  let next = 0;
  for (const node of graph.getAllNodes()) {
    // The first node opens a parcel, as 0 >= 0. A node is never split, so a parcel may run over:
    // if one ends at 20,150 values, the next lasts until at least 40,150.
    if (packer.count >= next) {
      parcels.push([]);
      next = packer.count + valuesInParcel;
    }
    parcels.at(-1)?.push([node.type, packFields(node, packer)]);
  }
  const { rootId, variables, variableCollections, activeMode, instanceIndex, enabledLibraries } = graph;
  const { figKiwiVersion, figSchemaDeflated, documentColorSpace } = graph;
  // The bytes are complete only now that the loop has packed all nodes. Images are copied, since
  // handing over their buffers would leave the open graph with empty ones.
  return [
    {
      rootId,
      variables,
      variableCollections,
      activeMode,
      instanceIndex,
      enabledLibraries,
      figKiwiVersion,
      figSchemaDeflated,
      documentColorSpace,
      bytes: packer.finish(),
      images: new Map(Array.from(graph.images, ([hash, bytes]) => [hash, bytes.slice()])),
    },
    ...parcels.map((nodes) => ({ nodes })),
  ];
}

/** What needn't be copied on the way. */
export function buffersOf(parcel: GraphParcel): ArrayBuffer[] {
  // Nodes hold places instead of bytes, so they have nothing to hand over. `figSchemaDeflated`
  // isn't listed and is therefore cloned.
  return 'nodes' in parcel ? [] : [parcel.bytes.buffer, ...Array.from(parcel.images.values(), ({ buffer }) => buffer)];
}

function packFields(node: DesignNode, packer: BytesPacker): Partial<DesignNode> {
  const usual = usualNode(node.type);
  // What is left out here comes back from `blankNode` in `receive`, so both have to agree on the
  // defaults.
  const fields = Object.entries(node).filter(([field, value]) => !isDeepEqual(value, Reflect.get(usual, field)));
  return Object.fromEntries(fields.map(([field, value]) => [field, value instanceof Map ? value : packer.pack(value)]));
}

/** Puts a design together again. */
export class GraphReceiver {
  readonly graph = new SceneGraph();
  #unpacker = new BytesUnpacker(new Uint8Array());

  receive(parcel: GraphParcel): void {
    const { graph } = this;
    if ('nodes' in parcel) {
      for (const [type, fields] of parcel.nodes) {
        // Works in place, so the result isn't needed.
        this.#unpacker.unpack(fields);
        const node = Object.assign(blankNode(type), fields);
        graph.nodes.set(node.id, node);
      }
      return;
    }
    const { bytes, ...tables } = parcel;
    this.#unpacker = new BytesUnpacker(bytes);
    // A new graph starts with a page of its own, which the empty map drops.
    Object.assign(graph, tables, { nodes: new Map() });
  }
}
