import {
  canInstantiateInto,
  type DesignNode,
  detachKeepingSlots,
  findInstancesBelow,
  findMainComponent,
  getAxisAlignedWorldBounds,
  instanceName,
  rectCenter,
  towardsContainer,
} from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { ensureInstancePartsEditable, isOutsideLockedPart } from '../guards/ensureInstancePartsEditable';
import type { Pages } from '../pages/createPages';
import type { Overlays } from '../selection/createOverlays';
import { canMakeComponent } from '../structure/containers';
import type { Structure } from '../structure/createStructure';
import type { Viewport } from '../view/createViewport';
import { keepShownValues } from './keepShownValues';
import { definesProperties } from './propertyDefinitions';
import { scaleWithComponent } from './scaleWithComponent';

interface Neighbours {
  readonly pages: Pick<Pages, 'switchPage'>;
  readonly structure: Pick<Structure, 'wrapSelectionInContainer'>;
  readonly viewport: Pick<Viewport, 'centerOn'>;
  readonly overlays: Pick<Overlays, 'flashNodes'>;
}

/** Layers become components, and components are placed, found and let go of. */
export function createComponents(context: EditorContext, { pages, structure, viewport, overlays }: Neighbours) {
  const { selectedNodes, recordStep, setSelectedIds, requestRender } = context;

  function onlySelected(): DesignNode | undefined {
    const [node, ...others] = selectedNodes();
    return others.length ? undefined : node;
  }

  /** What is a fixed part of an instance would soon be again what its component has there. */
  const canBecomeOther = ({ parentId }: DesignNode) => !parentId || ensureInstancePartsEditable(context, [parentId]);

  /** For the selected instance: what comes with the component around it can't be detached. */
  function adviceWithoutComponent(): string {
    const parentId = onlySelected()?.parentId;
    return !parentId || isOutsideLockedPart(context, parentId) ? elsewhere : elsewhereWithin;
  }

  /** Shows a component in the middle of the view, on whichever page it lies. */
  async function focusComponent(id: string): Promise<void> {
    const node = context.graph.getNode(id);
    if (!node || !definesProperties(node)) return;
    const pageId = context.graph.pageOf(id);
    if (context.graph.getNode(pageId ?? '')?.internalOnly) throw new Error(adviceWithoutComponent());
    if (pageId && pageId !== context.state.currentPageId) await pages.switchPage(pageId);
    // Another page may have been asked for meanwhile.
    if (pageId !== context.state.currentPageId) return;
    setSelectedIds(new Set([id]));
    const { x, y } = rectCenter({ ...node, ...context.graph.getAbsolutePosition(id) });
    viewport.centerOn(x, y);
    overlays.flashNodes([id]);
    requestRender();
  }

  /** A single frame or group becomes a component itself. Others lie in a new one. */
  const becomesComponent = (node: DesignNode | undefined) => node?.type === 'FRAME' || node?.type === 'GROUP';

  function canCreateComponent(): boolean {
    const { graph, state } = context;
    const nodes = selectedNodes();
    const single = onlySelected();
    const layers = single && becomesComponent(single) ? graph.getChildren(single.id) : nodes;
    return nodes.length > 0 && canMakeComponent(graph, layers, nodes[0].parentId ?? state.currentPageId);
  }

  return {
    canCreateComponent,
    createComponentFromSelection(): void {
      if (!canCreateComponent()) return;
      const { graph } = context;
      const single = onlySelected();
      recordStep('Create component', () => {
        if (!single || !becomesComponent(single)) {
          const layers = selectedNodes();
          const id = structure.wrapSelectionInContainer('COMPONENT', layers, single && { name: single.name });
          if (id) scaleWithComponent(graph, id, layers);
          return;
        }
        const layers = graph.getChildren(single.id);
        if (single.type === 'GROUP') scaleWithComponent(graph, single.id, layers);
        graph.updateNode(single.id, { type: 'COMPONENT' });
        for (const layer of layers) keepShownValues(graph, layer);
      });
    },

    /** Beside the component, unless a place is given. Answers with its id, or null where it can't lie. */
    createInstanceFromComponent(
      componentId: string,
      x?: number,
      y?: number,
      parentId: string = context.state.currentPageId,
    ): string | null {
      const { graph } = context;
      const component = graph.getNode(componentId);
      if (!component || !graph.getNode(parentId) || !canInstantiateInto(graph, componentId, parentId)) return null;
      return recordStep('Create instance', () => {
        if (!ensureInstancePartsEditable(context, [parentId])) return null;
        const name = instanceName(graph, component);
        const instance = graph.createInstance(componentId, parentId, { name, x: x ?? 0, y: y ?? 0 });
        if (!instance) return null;
        if (x === undefined || y === undefined) {
          const bounds = getAxisAlignedWorldBounds(component, graph);
          const corner = getAxisAlignedWorldBounds(instance, graph);
          const way = { x: bounds.x + bounds.width + 40 - corner.x, y: bounds.y - corner.y };
          const place = towardsContainer(graph.getNode(parentId), graph, way) ?? way;
          graph.updateNode(instance.id, { x: x ?? place.x, y: y ?? place.y });
        }
        setSelectedIds(new Set([instance.id]));
        return instance.id;
      });
    },

    detachInstance(): void {
      const node = onlySelected();
      if (node?.type !== 'INSTANCE') return;
      const { graph } = context;
      recordStep('Detach instance', () => {
        if (!canBecomeOther(node)) return;
        const nested = findInstancesBelow(graph, node.id).flatMap((each) => findMainComponent(graph, each)?.id ?? []);
        detachKeepingSlots(graph, node);
        keepShownValues(graph, node);
        // Nested instances followed those in the component until now, and have to follow their own components.
        graph.syncInstancesTogether(new Set(nested));
        context.componentSync.schedule(node.id);
      });
    },

    focusComponent,
    async goToMainComponent(): Promise<void> {
      const node = onlySelected();
      if (node?.type !== 'INSTANCE') return;
      const component = findMainComponent(context.graph, node);
      if (!component) throw new Error(adviceWithoutComponent());
      await focusComponent(component.id);
    },

    acceptsChildren: (id: string) => isOutsideLockedPart(context, id),
    /** The node itself, or the nearest one around it, that takes new layers. */
    acceptingParent(id: string): string {
      let accepting = id;
      while (!isOutsideLockedPart(context, accepting)) {
        const instance = context.graph.closest(accepting, ({ type }) => type === 'INSTANCE');
        if (!instance?.parentId) break;
        accepting = instance.parentId;
      }
      return accepting;
    },
  };
}

/** Instances bring along what they show. It lies on pages that nobody sees. */
const elsewhere = 'Главного компонента нет в этом дизайне. Чтобы изменить слои экземпляра, отсоедините его.';

const elsewhereWithin =
  'Главного компонента нет в этом дизайне. Заменить этот экземпляр можно в компоненте, внутри которого он лежит.';
