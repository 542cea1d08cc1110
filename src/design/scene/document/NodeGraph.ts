import { getLocalMatrix } from '../geometry/localMatrix';
import { type Matrix, Matrix2D } from '../geometry/Matrix2D';
import type { Point } from '../geometry/Point';
import type { Rect } from '../geometry/Rect';
import { containerWorldMatrix } from '../geometry/worldMatrix';
import { defaultIdGenerator } from '../identifiers/defaultIdGenerator';
import { createDesignNode } from '../nodes/createDesignNode';
import type { DesignNode, NodeChanges, NodeField } from '../nodes/DesignNode';
import { CONTAINER_NODE_TYPES, type DesignNodeType } from '../nodes/DesignNodeType';
import type { EnabledLibrary } from '../nodes/LibrarySource';
import { writable } from '../nodes/NodeRecord';
import type { ColorSpace } from '../paints/Color';
import type { Variable } from '../variables/Variable';
import type { VariableCollection } from '../variables/VariableCollection';
import { deleteNode } from './deleteNode';
import { GLYPH_AFFECTING_KEYS, LAYOUT_AFFECTING_KEYS, TEXT_PICTURE_KEYS } from './fieldSets';
import { GraphEventEmitter } from './GraphEventEmitter';
import { generateEntityId } from './generateEntityId';
import { enterInstance } from './instanceIndex';
import { insertChildAt, reorderChild, reparentNode } from './moveNodes';
import type { NodeChangeObserver, PreviewObserver } from './NodeChangeObserver';
import type { NodeEventHandlers } from './NodeEvents';
import { applyNodeChanges, applyPreviewChanges, editedChanges } from './writeNode';

/**
 * The nodes of a design document and the only ways to change them. Whoever observes hears of a node before it changes, whoever listens
 * hears what was changed after it.
 */
export class NodeGraph {
  static readonly TEXT_PICTURE_KEYS = TEXT_PICTURE_KEYS;
  static readonly GLYPH_AFFECTING_KEYS = GLYPH_AFFECTING_KEYS;
  static readonly LAYOUT_AFFECTING_KEYS = LAYOUT_AFFECTING_KEYS;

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
  emitter = new GraphEventEmitter();
  absPosCache = new Map<string, Point>();
  previewMutationDepth = 0;
  previewObservers: PreviewObserver[] = [];
  changeObservers = new Set<NodeChangeObserver>();
  sourceMetadataPreservationDepth = 0;
  importedStateApplicationDepth = 0;
  importedIdGenerator?: (() => string) | undefined;
  layoutMutationDepth = 0;
  derivedLayoutDepth = 0;
  /** Grows with every preview, so that pictures of nodes can tell that they are out of date. */
  positionPreviewVersion = 0;
  /** The instances of each component, by its id. */
  instanceIndex = new Map<string, Set<string>>();
  /** Gone together with `absPosCache`. */
  readonly #worldMatrices = new Map<string, Matrix>();

  constructor(idGenerator: () => string = defaultIdGenerator) {
    this.idGenerator = idGenerator;
    const root = createDesignNode(() => this.generateEntityId(), 'FRAME', { name: 'Document', width: 0, height: 0 });
    this.rootId = root.id;
    this.nodes.set(root.id, root);
    this.addPage('Page 1');
  }

  addPage(name: string): DesignNode {
    return this.createNode('CANVAS', this.rootId, { name, width: 0, height: 0 });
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

  onNodeEvents(handlers: NodeEventHandlers): () => void {
    const { created, updated, previewUpdated, deleted, reparented, reordered } = handlers;
    const unsubscribers = [
      created && this.emitter.on('node:created', created),
      updated && this.emitter.on('node:updated', updated),
      previewUpdated && this.emitter.on('node:previewUpdated', previewUpdated),
      deleted && this.emitter.on('node:deleted', deleted),
      reparented && this.emitter.on('node:reparented', reparented),
      reordered && this.emitter.on('node:reordered', reordered),
    ];
    return () => {
      for (const unsubscribe of unsubscribers) unsubscribe?.();
    };
  }

  observeNodeChanges(observer: NodeChangeObserver): () => void {
    this.changeObservers.add(observer);
    return () => {
      this.changeObservers.delete(observer);
    };
  }

  willChangeNode(node: DesignNode | null | undefined, isLeaving = false): void {
    if (node) for (const observer of this.changeObservers) observer.before(node, isLeaving);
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

  /** Takes a finished node in. It is up to the caller to list it among the parent's children. */
  registerNode(node: DesignNode, parentId: string | null): DesignNode {
    writable(node).parentId = parentId;
    this.nodes.set(node.id, node);
    // Of a node that was deleted and comes back elsewhere.
    this.absPosCache.delete(node.id);
    this.#worldMatrices.delete(node.id);
    for (const observer of this.changeObservers) observer.created(node);
    enterInstance(this, node);
    this.emitter.emit('node:created', node);
    return node;
  }

  withBufferedEvents<Result>(run: () => Result): Result {
    return this.emitter.batch(run);
  }

  /** The new node lies on top of the parent's other children. */
  createNode(type: DesignNodeType, parentId: string, overrides: Partial<DesignNode> = {}): DesignNode {
    const node = createDesignNode(() => this.generateEntityId(), type, overrides);
    const parent = this.nodes.get(parentId);
    this.willChangeNode(parent);
    if (parent) writable(parent).childIds.push(node.id);
    return this.registerNode(node, parentId);
  }

  /** The id must be free. A parent that lists it already keeps its order. */
  createNodeWithId(
    id: string,
    type: DesignNodeType,
    parentId: string | null | undefined,
    overrides: Partial<DesignNode> = {},
  ): DesignNode {
    const node = createDesignNode(() => id, type, { ...overrides, id });
    const parent = parentId ? this.nodes.get(parentId) : undefined;
    if (parent && !parent.childIds.includes(id)) {
      this.willChangeNode(parent);
      writable(parent).childIds.push(id);
    }
    return this.registerNode(node, parentId ?? null);
  }

  /** While `run` runs, `updateNode` makes previews, which leave no trace in history and file. */
  runPreviewUpdates(run: () => void, previewObserver?: PreviewObserver): void {
    if (previewObserver) this.previewObservers.push(previewObserver);
    try {
      this.#during('previewMutationDepth', run);
    } finally {
      if (previewObserver) this.previewObservers.pop();
    }
  }

  /** While `run` runs, changes don't count as the user's edits of an imported node. */
  preserveSourceMetadataDuring<Result>(run: () => Result): Result {
    return this.#during('sourceMetadataPreservationDepth', run);
  }

  get isPreservingSourceMetadata(): boolean {
    return this.sourceMetadataPreservationDepth > 0;
  }

  /** Brings in what a design file says; no history and no layout has to follow. */
  applyImportedStateDuring<Result>(run: () => Result, idGenerator?: () => string): Result {
    const previous = this.importedIdGenerator;
    this.importedIdGenerator = idGenerator ?? previous;
    try {
      return this.#during('importedStateApplicationDepth', () => this.preserveSourceMetadataDuring(run));
    } finally {
      this.importedIdGenerator = previous;
    }
  }

  get isApplyingImportedState(): boolean {
    return this.importedStateApplicationDepth > 0;
  }

  /** For sizes and places that the design file gives. */
  applyDerivedLayoutDuring<Result>(run: () => Result): Result {
    return this.#during('derivedLayoutDepth', run);
  }

  get isApplyingDerivedLayout(): boolean {
    return this.derivedLayoutDepth > 0;
  }

  /** For sizes and places that auto layout works out. */
  withLayoutMutations<Result>(run: () => Result): Result {
    return this.#during('layoutMutationDepth', run);
  }

  get isApplyingLayout(): boolean {
    return this.layoutMutationDepth > 0;
  }

  #during<Result>(depth: DepthField, run: () => Result): Result {
    this[depth]++;
    try {
      return run();
    } finally {
      this[depth]--;
    }
  }

  updateNodePositionPreview(id: string, x: number, y: number): void {
    this.updateNodePreview(id, { x, y });
  }

  updateNodePreview(id: string, changes: NodeChanges): void {
    const node = this.nodes.get(id);
    if (node) applyPreviewChanges(this, node, changes);
  }

  /** The way of every edit. What replaces a shared style's values lets go of the style. */
  updateNode(id: string, changes: NodeChanges): void {
    const node = this.nodes.get(id);
    if (!node) return;
    if (this.previewMutationDepth) applyPreviewChanges(this, node, changes);
    else this.applyNodeChanges(node, editedChanges(node, changes));
  }

  /** Writes fields as they were, as undo and redo do. */
  restoreNodeProperties(id: string, changes: NodeChanges, removedFields: readonly NodeField[]): void {
    const node = this.nodes.get(id);
    if (node) this.applyNodeChanges(node, changes, removedFields);
  }

  /** The one place where fields are written for good. */
  applyNodeChanges(node: DesignNode, changes: NodeChanges, removedFields: readonly NodeField[] = []): void {
    applyNodeChanges(this, node, changes, removedFields);
  }

  /** Puts the node on top in another parent, where it stays in its place on the canvas. */
  reparentNode(id: string, newParentId: string): void {
    reparentNode(this, id, newParentId);
  }

  /** Puts the node among a parent's children, with its own x and y as they are. */
  reorderChild(id: string, parentId: string, index: number): void {
    reorderChild(this, id, parentId, index);
  }

  /** Like `reorderChild`, but its event names the index as it was asked for. */
  insertChildAt(id: string, parentId: string, index: number): void {
    insertChildAt(this, id, parentId, index);
  }

  /** With everything below it; instances of a deleted component stay as they are. */
  deleteNode(id: string): void {
    deleteNode(this, id);
  }
}

type DepthField =
  | 'previewMutationDepth'
  | 'sourceMetadataPreservationDepth'
  | 'importedStateApplicationDepth'
  | 'derivedLayoutDepth'
  | 'layoutMutationDepth';
