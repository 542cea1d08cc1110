import { defaultIdGenerator } from '../identifiers/defaultIdGenerator';
import { createDesignNode } from '../nodes/createDesignNode';
import type { DesignNode, NodeChanges, NodeField } from '../nodes/DesignNode';
import type { DesignNodeType } from '../nodes/DesignNodeType';
import { writable } from '../nodes/NodeRecord';
import { forgetHuggedSize, forgetRestoredSize } from '../resizing/huggedSizes';
import { joinCombinedOutlines } from './combinedOutlines';
import { deleteNode } from './deleteNode';
import { GLYPH_AFFECTING_KEYS, LAYOUT_AFFECTING_KEYS, TEXT_PICTURE_KEYS } from './fieldSets';
import { GraphEventEmitter } from './GraphEventEmitter';
import { enterInstance } from './instanceIndex';
import { insertChildAt, reorderChild, reparentNode } from './moveNodes';
import type { NodeChangeObserver, PreviewObserver } from './NodeChangeObserver';
import type { NodeEventHandlers } from './NodeEvents';
import { NodeTree } from './NodeTree';
import { applyNodeChanges, applyPreviewChanges, editedChanges } from './writeNode';

/**
 * The only ways to change the nodes of a design document. Whoever observes hears of a node before it changes, whoever listens hears what was
 * changed after it.
 */
export class NodeGraph extends NodeTree {
  static readonly TEXT_PICTURE_KEYS = TEXT_PICTURE_KEYS;
  static readonly GLYPH_AFFECTING_KEYS = GLYPH_AFFECTING_KEYS;
  static readonly LAYOUT_AFFECTING_KEYS = LAYOUT_AFFECTING_KEYS;

  emitter = new GraphEventEmitter();
  previewMutationDepth = 0;
  previewObservers: PreviewObserver[] = [];
  changeObservers = new Set<NodeChangeObserver>();
  sourceMetadataPreservationDepth = 0;
  importedStateApplicationDepth = 0;
  layoutMutationDepth = 0;
  derivedLayoutDepth = 0;
  #copies: Set<DesignNode | undefined> | null = null;
  /** Grows with every preview, so that pictures of nodes can tell that they are out of date. */
  positionPreviewVersion = 0;

  constructor(idGenerator: () => string = defaultIdGenerator) {
    super(idGenerator);
    this.addPage('Page 1');
  }

  addPage(name: string): DesignNode {
    return this.createNode('CANVAS', this.rootId, { name, width: 0, height: 0 });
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

  willChangeNode(node: DesignNode | null | undefined, isLeaving = false, changes?: NodeChanges): void {
    if (node) for (const observer of this.changeObservers) observer.before(node, isLeaving, changes);
  }

  /** Takes a finished node in. It is up to the caller to list it among the parent's children. */
  registerNode(node: DesignNode, parentId: string | null): DesignNode {
    writable(node).parentId = parentId;
    this.nodes.set(node.id, node);
    // A deleted node can come back elsewhere than where it was.
    this.forgetPosition(node.id);
    this.#copies?.add(node);
    for (const observer of this.changeObservers) observer.created(node);
    enterInstance(this, node);
    this.emitter.emit('node:created', node);
    return node;
  }

  /** For copies of whole layers: what lies in them fits already, so only what lies around them has to be laid out. */
  copyDuring<Result>(run: () => Result): Result {
    if (this.#copies) return run();
    this.#copies = new Set();
    try {
      return run();
    } finally {
      this.#copies = null;
    }
  }

  /** Whether the node is a copy that is just being made. */
  isBeingCopied(node: DesignNode | undefined): boolean {
    return this.#copies?.has(node) ?? false;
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
    return this.#takeIn(node, parentId);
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
    return this.#takeIn(node, parentId ?? null);
  }

  #takeIn(node: DesignNode, parentId: string | null): DesignNode {
    this.registerNode(node, parentId);
    joinCombinedOutlines(this, node);
    return node;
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
    if ('layoutMode' in changes) forgetHuggedSize(node);
  }

  /** Writes fields as they were, as undo and redo do. */
  restoreNodeProperties(id: string, changes: NodeChanges, removedFields: readonly NodeField[]): void {
    const node = this.nodes.get(id);
    if (!node) return;
    this.applyNodeChanges(node, changes, removedFields);
    forgetRestoredSize(node, changes);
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
