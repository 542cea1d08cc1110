import { cloneTree } from '../components/cloneTree';
import { type CopyMode, populateInstanceChildren } from '../components/copyIntoInstance';
import { countingBindings } from '../components/countingBindings';
import { createInstance } from '../components/createInstance';
import { createInstanceOverrides } from '../components/InstanceOverrides';
import { layersBelow } from '../components/layersBelow';
import { findMainComponent } from '../components/mainComponent';
import { releaseCopies, releaseCopy } from '../components/strayInstances';
import { type SwapOptions, swapInstanceComponent } from '../components/swapInstanceComponent';
import { syncInstance, syncInstances, syncInstancesTogether } from '../components/syncInstances';
import { takeOverrides } from '../components/takeOverrides';
import type { DesignNode } from '../nodes/DesignNode';
import { writable } from '../nodes/NodeRecord';
import type { Color } from '../paints/Color';
import { openContainerAtPoint, selectableAtPoint } from '../pointer/clickTargets';
import { type DropTargetOptions, dropTargetAtPoint } from '../pointer/dropTarget';
import { nodeAtPoint } from '../pointer/nodeAtPoint';
import { isOpenContainer } from '../pointer/openContainers';
import { fromCanvas, holds } from '../pointer/ownSpace';
import { bindVariable, unbindVariable } from '../variables/bindVariable';
import {
  addCollection,
  addMode,
  createCollection,
  removeCollection,
  removeMode,
  renameMode,
  setDefaultMode,
} from '../variables/collections';
import {
  asColor,
  asNumber,
  asString,
  getActiveModeId,
  type ModeChoice,
  modeOfNode,
  type ResolvedValue,
  resolveForNode,
  resolveVariable,
} from '../variables/resolveVariable';
import type { Variable, VariableType, VariableValue } from '../variables/Variable';
import type { VariableCollection } from '../variables/VariableCollection';
import { addVariable, createVariable, removeVariable, variablesOf } from '../variables/variables';
import { deleteNode } from './deleteNode';
import { leaveInstance } from './instanceIndex';
import { NodeGraph } from './NodeGraph';
import { noteEdit } from './writeNode';

/** A design document: its nodes with all that can be asked of them and done to them. */
export class SceneGraph extends NodeGraph {
  /** The top-most node at a point of the canvas; components, instances and groups as a whole. */
  hitTest(x: number, y: number, scopeId: string = this.rootId): DesignNode | null {
    return nodeAtPoint(this, { x, y }, scopeId, { isDeep: false, tolerance: 0 });
  }

  /** The deepest node. `tolerance` is how far the point may miss shapes and groups. */
  hitTestDeep(x: number, y: number, scopeId: string = this.rootId, tolerance = 0): DesignNode | null {
    return nodeAtPoint(this, { x, y }, scopeId, { isDeep: true, tolerance });
  }

  /** The node that a click selects; in what is selected already, clicks reach one level deeper. */
  hitTestSelectable(
    x: number,
    y: number,
    scopeId: string,
    selectedIds: Iterable<string>,
    tolerance = 0,
  ): DesignNode | null {
    return selectableAtPoint(this, { x, y }, scopeId, selectedIds, tolerance);
  }

  /** The open container whose free area lies at the point. */
  hitTestOpenContainer(x: number, y: number, scopeId: string = this.rootId): DesignNode | null {
    return openContainerAtPoint(this, { x, y }, scopeId);
  }

  isOpenContainer(id: string): boolean {
    const node = this.nodes.get(id);
    return node !== undefined && isOpenContainer(this, node);
  }

  isPointInNode(id: string, x: number, y: number): boolean {
    const node = this.nodes.get(id);
    return node !== undefined && holds(node, fromCanvas(this, node, { x, y }));
  }

  /** The container that takes what is dropped at the point. */
  hitTestDropTarget(
    x: number,
    y: number,
    excludedIds: ReadonlySet<string>,
    scopeId: string = this.rootId,
    options: DropTargetOptions = {},
  ): DesignNode | null {
    return dropTargetAtPoint(this, { x, y }, excludedIds, scopeId, options);
  }

  /** Replaces a variable with the same id. The record stays the document's own. */
  addVariable(variable: Variable): void {
    addVariable(this, variable);
  }

  createVariable(name: string, type: VariableType, collectionId: string, value?: VariableValue): Variable {
    return createVariable(this, name, type, collectionId, value);
  }

  removeVariable(id: string): void {
    removeVariable(this, id);
  }

  addCollection(collection: VariableCollection): void {
    addCollection(this, collection);
  }

  createCollection(name: string): VariableCollection {
    return createCollection(this, name);
  }

  removeCollection(id: string): void {
    removeCollection(this, id);
  }

  /** Answers with the mode's id. */
  createMode(collectionId: string, name: string, sourceModeId?: string): string | undefined {
    if (!this.variableCollections.has(collectionId)) return undefined;
    const modeId = this.generateEntityId();
    this.addMode(collectionId, modeId, name, sourceModeId);
    return modeId;
  }

  addMode(collectionId: string, modeId: string, name: string, sourceModeId?: string): void {
    addMode(this, collectionId, modeId, name, sourceModeId);
  }

  removeMode(collectionId: string, modeId: string): void {
    removeMode(this, collectionId, modeId);
  }

  renameMode(collectionId: string, modeId: string, name: string): void {
    renameMode(this, collectionId, modeId, name);
  }

  setDefaultMode(collectionId: string, modeId: string): void {
    setDefaultMode(this, collectionId, modeId);
  }

  setActiveMode(collectionId: string, modeId: string): void {
    this.activeMode.set(collectionId, modeId);
  }

  getActiveModeId(collectionId: string): string {
    return getActiveModeId(this, collectionId);
  }

  getNodeVariableModeId(nodeId: string, collectionId: string): string {
    return modeOfNode(this, nodeId, collectionId);
  }

  getVariablesForCollection(collectionId: string): Variable[] {
    const collection = this.variableCollections.get(collectionId);
    return collection ? variablesOf(this, collection) : [];
  }

  getVariablesByType(type: VariableType): Variable[] {
    return [...this.variables.values()].filter((variable) => variable.type === type);
  }

  resolveVariable(id: string, modeId?: string, visited?: Set<string>): ResolvedValue | undefined {
    return resolveVariable(this, id, modeId, visited);
  }

  resolveColorVariable(id: string): Color | undefined {
    return asColor(resolveVariable(this, id));
  }

  resolveNumberVariable(id: string): number | undefined {
    return asNumber(resolveVariable(this, id));
  }

  resolveVariableForNode(nodeId: string, variableId: string, choice?: ModeChoice): ResolvedValue | undefined {
    return resolveForNode(this, nodeId, variableId, choice);
  }

  resolveColorVariableForNode(nodeId: string, variableId: string, choice?: ModeChoice): Color | undefined {
    return asColor(resolveForNode(this, nodeId, variableId, choice));
  }

  resolveNumberVariableForNode(nodeId: string, variableId: string, choice?: ModeChoice): number | undefined {
    return asNumber(resolveForNode(this, nodeId, variableId, choice));
  }

  resolveStringVariableForNode(nodeId: string, variableId: string, choice?: ModeChoice): string | undefined {
    return asString(resolveForNode(this, nodeId, variableId, choice));
  }

  /** Makes a field follow a variable. Its value comes with the next `applyBoundVariables`. */
  bindVariable(nodeId: string, field: string, variableId: string): void {
    bindVariable(this, nodeId, field, variableId);
  }

  unbindVariable(nodeId: string, field: string): void {
    unbindVariable(this, nodeId, field);
  }

  /** A copy of the node with all that it holds; null for a missing node. */
  cloneTree(id: string, parentId: string, overrides: Partial<DesignNode> = {}): DesignNode | null {
    return cloneTree(this, id, parentId, overrides);
  }

  /** null when the component would come to show itself. */
  createInstance(componentId: string, parentId: string, overrides: Partial<DesignNode> = {}): DesignNode | null {
    return createInstance(this, componentId, parentId, overrides);
  }

  /** Adds copies of everything below the source to an instance. */
  populateInstanceChildren(instanceId: string, sourceId: string, mode?: CopyMode): void {
    const instance = this.nodes.get(instanceId);
    const source = this.nodes.get(sourceId);
    if (instance?.type === 'INSTANCE' && source) populateInstanceChildren(this, instance, source, mode);
  }

  /** Lets an instance show another component, with what was changed in it. */
  swapInstanceComponent(instanceId: string, componentId: string, options?: SwapOptions): void {
    swapInstanceComponent(this, instanceId, componentId, options);
  }

  /** Brings a component's changes to its instances. */
  syncInstances(componentId: string): void {
    syncInstances(this, componentId);
  }

  syncInstancesTogether(componentIds: Iterable<string>): void {
    syncInstancesTogether(this, componentIds);
  }

  syncInstance(instanceId: string): void {
    syncInstance(this, instanceId);
  }

  /** With everything below it. Instances of a deleted component stay, and what is nested in them goes on following its own. */
  override deleteNode(id: string): void {
    deleteNode(this, id, (instance) => releaseCopies(this, instance, id));
  }

  /** Makes an instance a frame of its own. No event tells of it: nothing looks different. */
  detachInstance(instanceId: string): void {
    const instance = this.nodes.get(instanceId);
    if (instance?.type !== 'INSTANCE') return;
    const ownBindings = countingBindings(this, instance);
    for (const layer of layersBelow(this, instanceId)) {
      const bindings = layer.type === 'INSTANCE' ? {} : countingBindings(this, layer);
      if (layer.type === 'INSTANCE') takeOverrides(this, instance.instanceOverrides, layer);
      this.willChangeNode(layer);
      // The same layers of another instance may come to lie beside these, and a component around may have properties of the same ids.
      Object.assign(writable(layer), { overrideKey: null, componentPropertyReferences: [], ...bindings });
    }
    this.willChangeNode(instance);
    leaveInstance(this, instance);
    // Its record says less of it than it says itself.
    noteEdit(this, instance, [...instance.instanceOverrides.self.keys()]);
    const detached = { type: 'FRAME', componentId: null, instanceOverrides: createInstanceOverrides() } as const;
    Object.assign(writable(instance), detached, ownBindings);
    // Others hear of their component with its next change.
    for (const layer of layersBelow(this, instanceId))
      if (layer.type === 'INSTANCE' && !findMainComponent(this, layer)) releaseCopy(this, layer);
  }

  /** The very node that the instance follows. `findMainComponent` leads on to the component. */
  getMainComponent(instanceId: string): DesignNode | undefined {
    return this.nodes.get(this.nodes.get(instanceId)?.componentId ?? '');
  }

  getInstances(componentId: string): DesignNode[] {
    const instances = [...(this.instanceIndex.get(componentId) ?? [])].map((id) => this.nodes.get(id));
    return instances.filter((instance) => instance !== undefined);
  }
}
