import { clamp } from '#basics';
import { getFigPageWorker, isFigPagePending, loadFigPage, releaseFigPageWorker } from '#design/formats';
import { getPageBackgroundColor, resetPageBackground, setPageBackground } from '#design/render';
import { type CanvasView, type Color, type DesignNode, findMainComponent, type SceneGraph } from '#design/scene';
import { computeAllLayouts } from '#design/text';
import type { EditorContext } from '../core/EditorContext';
import type { createShaderFrames } from '../shaders/createShaderFrames';
import { loadLayerFonts } from '../text/loadLayerFonts';

/** How far a page is before it shows. */
export interface PageProgress {
  readonly phase: 'populating-page' | 'resolving-fonts' | 'resolving-fallbacks' | 'layout' | 'drawing-shaders';
  readonly detail: string;
  readonly completed?: number;
  readonly total?: number;
}

export interface PageOptions {
  signal?: AbortSignal;
  onProgress?(progress: PageProgress): void;
}

/** A page that can be shown, as long as no other one has been asked for. */
export interface PreparedPage {
  readonly pageId: string;
  readonly generation: number;
}

/** In milliseconds. */
const longestWaitForFonts = 1000;

export type Pages = ReturnType<typeof createPages>;

/** The pages of the document, and the way to another one: it is read, laid out and only then shown. */
export function createPages(
  context: EditorContext,
  { drawPageShaderFrames }: Pick<ReturnType<typeof createShaderFrames>, 'drawPageShaderFrames'>,
) {
  const { store, events, changeWithoutStep, setSelectedIds, setActiveTool, requestRender } = context;
  /** Where each page was left. */
  const views = new Map<string, CanvasView>();
  /** Counts what was asked for; the last counts. */
  let generation = 0;
  /** The pages that others need, by document. */
  const prepared = new WeakMap<SceneGraph, Map<string, Promise<boolean>>>();

  const pageOf = (id: string): DesignNode | undefined => {
    const page = context.graph.getNode(id);
    return page?.type === 'CANVAS' ? page : undefined;
  };
  function showPageColor(): void {
    store.setState({ pageColor: getPageBackgroundColor(pageOf(context.state.currentPageId)) });
  }
  events.on('graph:replaced', showPageColor);
  events.on('node:updated', (id, changes) => {
    if (id === context.state.currentPageId && 'source' in changes) showPageColor();
  });

  /** Brings in the layers of a page that is still empty. */
  async function populate(pageId: string, signal?: AbortSignal): Promise<void> {
    const { graph } = context;
    const worker = getFigPageWorker(graph);
    const isPopulated = worker && (await worker.populate(pageId, signal));
    signal?.throwIfAborted();
    if (worker && !isPopulated) releaseFigPageWorker(graph);
    if (!isPopulated && isFigPagePending(graph, pageId)) loadFigPage(graph, pageId);
  }

  /** Without a canvas, nobody knows how large texts are: a page that opens before it comes stays as it was saved. */
  function layOut(pageId: string): void {
    const { graph, renderer } = context;
    if (renderer) graph.applyDerivedLayoutDuring(() => computeAllLayouts(graph, pageId));
  }

  /** Texts whose fonts take longer are laid out again when those come. */
  async function waitForFonts(pageId: string, detail: string, { signal, onProgress }: PageOptions): Promise<void> {
    let isWaiting = true;
    const loading = loadLayerFonts(context, [pageId], {
      ...(signal && { signal }),
      onProgress(phase, completed, total, font = detail) {
        if (isWaiting) onProgress?.({ phase, detail: font, completed, total });
      },
    });
    let timer: ReturnType<typeof setTimeout> | undefined;
    const patience = new Promise((resolve) => {
      timer = setTimeout(resolve, longestWaitForFonts);
    });
    try {
      await Promise.race([loading, patience]);
    } finally {
      isWaiting = false;
      clearTimeout(timer);
    }
  }

  /** Readies a page that another one takes components from. False when the document is another one by then. */
  function preparePageNodes(pageId: string): Promise<boolean> {
    const { graph } = context;
    if (!pageOf(pageId)) return Promise.resolve(false);
    if (pageId === context.state.currentPageId) return Promise.resolve(true);
    const pages = prepared.get(graph) ?? new Map<string, Promise<boolean>>();
    prepared.set(graph, pages);
    const preparing = pages.get(pageId) ?? prepare();
    pages.set(pageId, preparing);
    return preparing;

    async function prepare(): Promise<boolean> {
      let isReady = false;
      try {
        await populate(pageId);
        if (context.graph !== graph) return false;
        layOut(pageId);
        isReady = true;
        return true;
      } finally {
        if (!isReady) pages.delete(pageId);
      }
    }
  }

  /** The other pages whose component sets the page's instances are variants of. */
  function dependenciesOf(pageId: string): string[] {
    const { graph } = context;
    const pages = graph.flattenTree(pageId).flatMap(({ node }) => {
      const component = node.type === 'INSTANCE' ? findMainComponent(graph, node) : undefined;
      const set = component && graph.parentOf(component);
      return (set?.type === 'COMPONENT_SET' && graph.pageOf(set.id)) || [];
    });
    return [...new Set(pages)].filter((id) => id !== pageId && !graph.getNode(id)?.internalOnly);
  }

  async function preparePage(pageId: string, options: PageOptions = {}): Promise<PreparedPage | undefined> {
    const { signal, onProgress } = options;
    const name = pageOf(pageId)?.name;
    if (name === undefined) return;
    const token = { pageId, generation: ++generation };
    const isCurrent = () => {
      signal?.throwIfAborted();
      return token.generation === generation;
    };
    signal?.throwIfAborted();
    onProgress?.({ phase: 'populating-page', detail: name });
    await populate(pageId, signal);
    const known = new Set([pageId]);
    // Grows on the way: what is needed may need others itself.
    for (const each of known) {
      if (each !== pageId) await preparePageNodes(each);
      if (!isCurrent()) return;
      for (const next of dependenciesOf(each)) known.add(next);
    }
    await waitForFonts(pageId, name, options);
    if (!isCurrent()) return;
    onProgress?.({ phase: 'layout', detail: name });
    layOut(pageId);
    await drawPageShaderFrames(pageId, options);
    return isCurrent() ? token : undefined;
  }

  /** Shows a page as it was left. False when another one was asked for meanwhile. */
  function commitPageSwitch(page: PreparedPage): boolean {
    if (page.generation !== generation || !pageOf(page.pageId)) return false;
    // The pen's path stays on the page on which it was begun: the canvas finishes it when the tool changes.
    if (context.state.penState && page.pageId !== context.state.currentPageId) setActiveTool('SELECT');
    const { currentPageId, panX, panY, zoom } = context.state;
    views.set(currentPageId, { panX, panY, zoom });
    store.setState({
      currentPageId: page.pageId,
      enteredContainerId: null,
      undonePens: [],
      hoveredNodeId: null,
      ...(views.get(page.pageId) ?? { panX: 0, panY: 0, zoom: 1 }),
    });
    setSelectedIds(new Set());
    showPageColor();
    if (page.pageId !== currentPageId) events.emit('page:changed', page.pageId, currentPageId);
    requestRender();
    return true;
  }

  async function switchPage(pageId: string, options?: PageOptions): Promise<void> {
    const page = await preparePage(pageId, options);
    if (page) commitPageSwitch(page);
  }

  /** So many pages further on, but not beyond the last. */
  async function switchBy(step: 1 | -1): Promise<void> {
    const pages = context.graph.getPages();
    const index = pages.findIndex(({ id }) => id === context.state.currentPageId);
    const next = index < 0 ? undefined : pages[index + step];
    if (next) await switchPage(next.id);
  }

  return {
    loadPageNodes: (pageId: string) => populate(pageId),
    preparePageNodes,
    pageSwitchCount: () => generation,
    preparePage,
    commitPageSwitch,
    switchPage,
    switchToNextPage: () => switchBy(1),
    switchToPreviousPage: () => switchBy(-1),

    addPage(name = `Page ${context.graph.getPages().length + 1}`): string {
      const page = changeWithoutStep(() => context.graph.addPage(name));
      resetPageBackground(context.graph, page, context.state.theme);
      // There is nothing to prepare, and whoever types its name at once is heard.
      commitPageSwitch({ pageId: page.id, generation: ++generation });
      return page.id;
    },
    /** The last page stays. In the place of the current one its neighbour shows at once. */
    deletePage(pageId: string): void {
      const pages = context.graph.getPages();
      const index = pages.findIndex(({ id }) => id === pageId);
      if (pages.length <= 1 || index < 0) return;
      const neighbour = pages[index + 1] ?? pages[index - 1];
      if (pageId === context.state.currentPageId) {
        commitPageSwitch({ pageId: neighbour.id, generation: ++generation });
        switchPage(neighbour.id);
      }
      changeWithoutStep(() => context.graph.deleteNode(pageId));
      context.undo.dropGone();
      views.delete(pageId);
    },
    /** `index` counts the pages that users see. */
    movePage(pageId: string, index: number): void {
      const { graph } = context;
      const pages = graph.getPages();
      const from = pages.findIndex(({ id }) => id === pageId);
      const to = clamp(index, 0, pages.length - 1);
      if (from < 0 || to === from) return;
      const root = graph.getNode(graph.rootId);
      const others = root?.childIds.filter((id) => id !== pageId) ?? [];
      const before = pages.filter(({ id }) => id !== pageId)[to];
      const place = before ? others.indexOf(before.id) : others.length;
      changeWithoutStep(() => graph.insertChildAt(pageId, graph.rootId, place));
    },
    renamePage: (pageId: string, name: string) => changeWithoutStep(() => context.graph.updateNode(pageId, { name })),
    setPageColor(color: Color): void {
      const page = pageOf(context.state.currentPageId);
      if (!page) return;
      setPageBackground(context.graph, page, [
        { type: 'SOLID', color: { ...color }, opacity: 1, visible: true, blendMode: 'NORMAL' },
      ]);
      showPageColor();
      requestRender();
    },
    showPageColor,
    /** Forgets where the pages were left, and gives up whatever is being prepared. */
    clearPageViewports(): void {
      generation++;
      views.clear();
    },
  };
}
