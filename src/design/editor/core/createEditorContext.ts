/*
 * Makes the object that the groups of commands share: the graph, the store, the events, the
 * canvases and the setters that keep them in step. A setter writes the store first and emits
 * afterwards, so listeners read the new state. Setters compare with what was there before and stay
 * silent when nothing changed, while requests to draw are told each time.
 */
import { createStore } from 'zustand/vanilla';
import type { IconProvider } from '#design/formats';
import type { CanvasRenderer, ShaderRasterizer } from '#design/render';
import { createTinyEmitter, SceneGraph, type Size, traceMark, UndoManager } from '#design/scene';
import type { ImageResolver } from '../clipboard/fetchMissingImages';
import { createComponentSync } from '../components/createComponentSync';
import { createStepRecorder, type StepRecorder } from '../history/createStepRecorder';
import { createEditorState } from '../state/createEditorState';
import type { EditorState, NavigationPhase } from '../state/EditorState';
import type { ViewportSize } from '../view/ViewportSize';
import type { EditorContext } from './EditorContext';
import type { EditorEvents } from './EditorEvents';

export interface EditorOptions {
  /** With at least one page; a new document when there is none. */
  graph?: SceneGraph;
  /** What the host already knows of what is shown. */
  state?: Partial<EditorState>;
  /**
   * Without it the browser window's size counts, or 800 × 600 where there is no window.
   */
  getViewportSize?: () => ViewportSize;
  icons?: IconProvider;
  resolveFigmaClipboardImages?: ImageResolver;
  /** Otherwise the first canvas brings one. */
  shaderRasterizer?: ShaderRasterizer;
}

export function createEditorContext({
  graph = new SceneGraph(),
  state,
  getViewportSize = windowSize,
  resolveFigmaClipboardImages,
}: EditorOptions): EditorContext {
  // The host's values lie over the defaults, the current page included, so a page id given there
  // has to exist in the graph.
  const store = createStore(() => ({ ...createEditorState(firstPageId(graph)), ...state }));
  const events = createTinyEmitter<EditorEvents>();
  const renderers = new Set<CanvasRenderer>();

  /** Counts and tells that something has to be drawn. */
  function request(kind: 'render' | 'repaint'): void {
    // From render 4, scene 2 and canvas 2, a render request leads to 5, 3 and 3, a repaint to 5, 2
    // and 2.
    const { renderVersion, sceneVersion, canvasVersion } = store.getState();
    const byDocument = Number(kind === 'render');
    const versions = { renderVersion: renderVersion + 1, sceneVersion: sceneVersion + byDocument };
    store.setState({ ...versions, canvasVersion: canvasVersion + byDocument });
    traceMark('render:requested', { kind, ...versions });
    events.emit(`${kind}:requested`, versions);
  }

  const context: Omit<EditorContext, keyof StepRecorder | 'componentSync'> = {
    graph,
    undo: new UndoManager({ onChange: () => events.emit('history:changed') }),
    store,
    get state() {
      return store.getState();
    },
    events,
    renderers,
    // With a full canvas attached first and one of layer 'scene' after it, the full one is given;
    // a 'scene' canvas serves only if there is no other.
    get renderer() {
      // Those with the document alone know nothing of what lies over it.
      return [...renderers].findLast(({ layer }) => layer !== 'scene') ?? [...renderers].at(-1);
    },
    getViewportSize,
    resolveFigmaClipboardImages,

    requestRender: () => request('render'),
    requestRepaint: () => request('repaint'),
    // Raises the scene's count alone and emits nothing, so no canvas is asked to draw.
    requestRefresh: () => store.setState(({ sceneVersion }) => ({ sceneVersion: sceneVersion + 1 })),

    selectedNodes: () => context.graph.getNodes(store.getState().selectedIds),
    // The set is stored as it is, not copied, so the caller must not change it afterwards. Order
    // counts: going from a, b to b, a is told as a change.
    setSelectedIds(selectedIds) {
      const before = [...store.getState().selectedIds];
      const ids = [...selectedIds];
      store.setState({ selectedIds, ...(!ids.length && { measurementMode: 'off' }) });
      if (ids.length !== before.length || ids.some((id, k) => id !== before[k]))
        events.emit('selection:changed', ids, before);
    },

    setActiveTool(activeTool) {
      const before = store.getState().activeTool;
      store.setState({ activeTool, ...(activeTool !== 'SELECT' && { measurementMode: 'off' }) });
      if (activeTool !== before) events.emit('tool:changed', activeTool, before);
    },

    setNavigationPhase(phase, inputAt = 0) {
      const before = store.getState().navigation;
      // Counts the step from rest into movement: idle to pan adds 1, pan to zoom nothing.
      const generation = before.generation + Number(isMoving(phase) && !isMoving(before.phase));
      const navigation = { phase, generation, lastInputAt: inputAt || before.lastInputAt };
      store.setState({ navigation });
      if (phase === before.phase && navigation.lastInputAt === before.lastInputAt) return;
      traceMark('navigation:phase', { ...navigation, previousPhase: before.phase });
      events.emit('navigation:changed', navigation, before);
    },
  };
  // Both assignments extend the same object. A copy by spread would freeze the getters and miss a
  // graph that is replaced later.
  const synced = Object.assign(context, { componentSync: createComponentSync(context) });
  return Object.assign(synced, createStepRecorder(synced));
}

/** The page that a document opens with. */
export function firstPageId(graph: SceneGraph): string {
  // A document without pages gives the id of its root, so the state holds a string in either case.
  return graph.getPages()[0]?.id ?? graph.rootId;
}

function isMoving(phase: NavigationPhase): boolean {
  return phase === 'pan' || phase === 'zoom' || phase === 'momentum';
}

function windowSize(): Size {
  return typeof window === 'undefined' ? { width: 800, height: 600 } : { width: innerWidth, height: innerHeight };
}
