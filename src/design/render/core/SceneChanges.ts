import { isDeepEqual } from '#basics';
import { type DesignNode, type NodeChanges, type SceneGraph, TRANSFORM_FIELDS } from '#design/scene';

/** Knows which parts of a document look the same as before, for all renderers that draw it. */
export class SceneChanges {
  static of(graph: SceneGraph): SceneChanges {
    let changes = known.get(graph);
    if (!changes) {
      changes = new SceneChanges(graph);
      known.set(graph, changes);
    }
    return changes;
  }

  readonly #graph: SceneGraph;
  readonly #versions = new Map<string, number>();
  readonly #ownVersions = new Map<string, number>();
  /** The nodes with patterns of another one, by that one's id. */
  readonly #patternUsers = new Map<string, Set<string>>();
  /** From how far away something shines through glass, in units of the canvas: that of the widest blur of a background so far. */
  reach = 0;
  /** Of everything that hasn't changed yet. */
  readonly #first = ++latest;
  #shared: unknown[] = [];
  #sharedVersion = 0;

  private constructor(graph: SceneGraph) {
    this.#graph = graph;
    const touch = ({ id }: DesignNode) => this.#touch(id);
    const touchAllIn = (id: string) => {
      for (const { node } of graph.flattenTree(id)) this.#touch(node.id);
    };
    graph.observeNodeChanges({ before: touch, created: touch });
    graph.onNodeEvents({
      previewUpdated: (id, changes) => {
        if (!movesOnly(changes)) this.#touch(id);
        else {
          // This changes only how its parent looks.
          this.#touchUpwards(graph.getNode(id)?.parentId ?? id);
          this.#ownVersions.set(id, latest);
        }
      },
      // However deep a layer lies, its variables say what they say in the modes around it.
      updated: (id, { variableModes }) => {
        if (variableModes) touchAllIn(id);
      },
      reparented: (id, from, to) => {
        if (!isDeepEqual(modesIn(graph, from), modesIn(graph, to))) touchAllIn(id);
      },
    });
  }

  /** Another one whenever the node, or anything in it, looks different inside its own box. */
  versionOf(id: string): number {
    return this.#versions.get(id) ?? this.#first;
  }

  /** A higher one whenever the node looks different to its parent, be it only in another place. */
  placedVersionOf(id: string): number {
    return Math.max(this.versionOf(id), this.ownVersionOf(id));
  }

  /** Another one whenever the node itself has changed, and not only something in it. */
  ownVersionOf(id: string): number {
    return this.#ownVersions.get(id) ?? this.#first;
  }

  /** Another one whenever something may look different everywhere: the values of variables, and the space of all colours. */
  sharedVersion(): number {
    const { documentColorSpace, activeMode, variables } = this.#graph;
    let count = 0;
    let isSame = true;
    const check = (value: unknown) => {
      isSame &&= this.#shared[count] === value;
      this.#shared[count++] = value;
    };
    check(documentColorSpace);
    for (const mode of activeMode.values()) check(mode);
    for (const { valuesByMode } of variables.values()) check(valuesByMode);
    if (!isSame || count !== this.#shared.length) this.#sharedVersion++;
    this.#shared.length = count;
    return this.#sharedVersion;
  }

  notePattern(sourceId: string, userId: string): void {
    const users = this.#patternUsers.get(sourceId) ?? new Set();
    this.#patternUsers.set(sourceId, users.add(userId));
  }

  /** For what a node shows besides its own record, such as a font. */
  touch(nodeIds: readonly string[]): void {
    for (const id of nodeIds) this.#touch(id);
  }

  #touch(id: string): void {
    this.#touchUpwards(id);
    this.#ownVersions.set(id, latest);
  }

  #touchUpwards(id: string): void {
    const version = ++latest;
    const touch = (start: string) => {
      let next: string | null = start;
      while (next !== null && this.#versions.get(next) !== version) {
        this.#versions.set(next, version);
        for (const user of this.#patternUsers.get(next) ?? []) {
          this.#ownVersions.set(user, version);
          touch(user);
        }
        next = this.#graph.getNode(next)?.parentId ?? null;
      }
    };
    touch(id);
  }
}

/** Counts on from document to document: a renderer that shows another one finds nothing of the last under the same ids. */
let latest = 0;
const known = new WeakMap<SceneGraph, SceneChanges>();
const placement: ReadonlySet<string> = new Set(TRANSFORM_FIELDS);

/** What the frames around say, the nearest first. */
function modesIn(graph: SceneGraph, id: string | null): DesignNode['variableModes'] {
  const node = graph.getNode(id ?? '');
  return node ? { ...modesIn(graph, node.parentId), ...node.variableModes } : {};
}

function movesOnly(changes: NodeChanges): boolean {
  return Object.keys(changes).every((field) => placement.has(field));
}
