import { type Matrix, Matrix2D } from '#basics';
import { getLocalMatrix } from '../geometry/localMatrix';
import type { Point } from '../geometry/Point';
import type { Rect } from '../geometry/Rect';
import { containerWorldMatrix } from '../geometry/worldMatrix';
import { createDesignNode } from '../nodes/createDesignNode';
import type { DesignNode } from '../nodes/DesignNode';
import { CONTAINER_NODE_TYPES } from '../nodes/DesignNodeType';
import type { EnabledLibrary } from '../nodes/LibrarySource';
import type { ColorSpace } from '../paints/Color';
import type { Variable } from '../variables/Variable';
import type { VariableCollection } from '../variables/VariableCollection';
import { generateEntityId } from './generateEntityId';

/** The nodes of a design document with all that belongs to them, and what can be asked about their places and ids. */
export class NodeTree {
  idGenerator: () => string;
  nodes = new Map<string, DesignNode>();
  /** Encoded images by their hashes. */
  images = new Map<string, Uint8Array>();
  variables = new Map<string, Variable>();
  variableCollections = new Map<string, VariableCollection>();
  /** Mode ids by collection. */
  activeMode = new Map<string, string>();
  rootId: string;
  /** The version and the compressed schema of the design file that the document came from. */
  figKiwiVersion: number | null = null;
  figSchemaDeflated: Uint8Array | null = null;
  documentColorSpace: ColorSpace = 'srgb';
  enabledLibraries = new Map<string, EnabledLibrary>();
  absPosCache = new Map<string, Point>();
  /** Given, it takes the place of the document's own. */
  importedIdGenerator?: (() => string) | undefined;
  /** The instances of each component, by its id. */
  instanceIndex = new Map<string, Set<string>>();
  /** Gone together with `absPosCache`. */
  readonly #worldMatrices = new Map<string, Matrix>();

  constructor(idGenerator: () => string) {
    this.idGenerator = idGenerator;
    const root = createDesignNode(() => this.generateEntityId(), 'FRAME', { name: 'Document', width: 0, height: 0 });
    this.rootId = root.id;
    this.nodes.set(root.id, root);
  }

  getPages(includeInternal = false): DesignNode[] {
    return this.getChildren(this.rootId).filter(
      ({ type, internalOnly }) => type === 'CANVAS' && (includeInternal || !internalOnly),
    );
  }

  getAllNodes(): IterableIterator<DesignNode> {
    return this.nodes.values();
  }

  getNode(id: string): DesignNode | undefined {
    return this.nodes.get(id);
  }

  /** In the order of their ids, without those that are gone. */
  getNodes(ids: Iterable<string>): DesignNode[] {
    return [...ids].flatMap((id) => this.nodes.get(id) ?? []);
  }

  countDescendants(id: string): number {
    const childIds = this.nodes.get(id)?.childIds ?? [];
    return childIds.reduce((count, childId) => count + 1 + this.countDescendants(childId), 0);
  }

  getChildren(id: string): DesignNode[] {
    const children: DesignNode[] = [];
    for (const childId of this.nodes.get(id)?.childIds ?? []) {
      const child = this.nodes.get(childId);
      if (child) children.push(child);
    }
    return children;
  }

  isContainer(id: string): boolean {
    const node = this.nodes.get(id);
    return node !== undefined && CONTAINER_NODE_TYPES.has(node.type);
  }

  /** Also true for the node itself. */
  isDescendant(id: string, ancestorId: string): boolean {
    return this.closest(id, (node) => node.id === ancestorId) !== undefined;
  }

  /** The node itself or the nearest around it that passes the test. */
  closest(id: string, test: (node: DesignNode) => boolean): DesignNode | undefined {
    let node = this.nodes.get(id);
    for (let steps = this.nodes.size; node && steps > 0; steps--) {
      if (test(node)) return node;
      node = this.parentOf(node);
    }
    return undefined;
  }

  pageOf(id: string): string | null {
    return this.closest(id, ({ type }) => type === 'CANVAS')?.id ?? null;
  }

  parentOf({ parentId }: DesignNode): DesignNode | undefined {
    return parentId === null ? undefined : this.nodes.get(parentId);
  }

  /** Everything below the node, each before what it holds. */
  flattenTree(id: string = this.rootId, depth = 0): { node: DesignNode; depth: number }[] {
    const tree: { node: DesignNode; depth: number }[] = [];
    const add = (parentId: string, level: number) => {
      for (const node of this.getChildren(parentId)) {
        tree.push({ node, depth: level });
        add(node.id, level + 1);
      }
    };
    add(id, depth);
    return tree;
  }

  clearAbsPosCache(): void {
    this.absPosCache.clear();
    this.#worldMatrices.clear();
  }

  /** Where the node's own (0, 0) lies on the canvas. */
  getAbsolutePosition(id: string): Point {
    const node = this.nodes.get(id);
    if (!node) return { x: 0, y: 0 };
    let position = this.absPosCache.get(id);
    if (!position) {
      const [, , x, , , y] = this.#worldMatrix(node);
      position = { x, y };
      this.absPosCache.set(id, position);
    }
    return position;
  }

  getAbsoluteBounds(id: string): Rect {
    const { width = 0, height = 0 } = this.nodes.get(id) ?? {};
    return { ...this.getAbsolutePosition(id), width, height };
  }

  protected forgetPosition(id: string): void {
    this.absPosCache.delete(id);
    this.#worldMatrices.delete(id);
  }

  parentWorldMatrix(node: DesignNode | null | undefined): Matrix {
    return containerWorldMatrix(node, this);
  }

  #worldMatrix(node: DesignNode): Matrix {
    let matrix = this.#worldMatrices.get(node.id);
    if (matrix) return matrix;
    const parent = this.parentOf(node);
    matrix = parent ? Matrix2D.multiply(this.#worldMatrix(parent), getLocalMatrix(node)) : getLocalMatrix(node);
    this.#worldMatrices.set(node.id, matrix);
    return matrix;
  }

  /** An id that nothing in the document has; `reserved` takes it in. */
  generateEntityId(reserved?: Set<string>): string {
    return generateEntityId(this, reserved);
  }

  entityIdCount(): number {
    let count = this.nodes.size + this.variables.size + this.variableCollections.size;
    for (const { modes } of this.variableCollections.values()) count += modes.length;
    return count;
  }

  isEntityIdTaken(id: string): boolean {
    if (this.nodes.has(id) || this.variables.has(id) || this.variableCollections.has(id)) return true;
    for (const { modes } of this.variableCollections.values()) {
      if (modes.some(({ modeId }) => modeId === id)) return true;
    }
    return false;
  }
}
