/*
 * Builds the editor by making one shared context, handing it to the groups of commands and joining
 * their methods into a single object. The groups work on the context's graph and store, and those
 * that need others receive them as arguments, so the order of construction follows these
 * dependencies. Two callbacks reach groups that are made further down. Another document can take
 * the graph's place while the editor lives, which is why code here asks the context for the graph
 * at each use. dispose ends pending work before it cuts the tie to the graph.
 */
import { releaseFigImportState } from '#design/formats';
import { type CanvasRenderer, hasStoredPageBackground, resetPageBackground } from '#design/render';
import {
  type ColorSpace,
  createFitCheck,
  type EditsElsewhere,
  keepWording,
  type SceneGraph,
  type ShaderPreset,
} from '#design/scene';
import { createLayoutScheduler, shareLayoutTrust } from '#design/text';
import { createArranging } from '../arrange/createArranging';
import { createNudging } from '../arrange/createNudging';
import { createClipboard } from '../clipboard/createClipboard';
import { createDuplication } from '../clipboard/createDuplication';
import { createPlacing } from '../clipboard/createPlacing';
import { createSelectionTexts } from '../clipboard/createSelectionTexts';
import { createBehaviours } from '../components/createBehaviours';
import { createComponentProperties } from '../components/createComponentProperties';
import { createComponents } from '../components/createComponents';
import { createInstanceProperties } from '../components/createInstanceProperties';
import { createSlots } from '../components/createSlots';
import { createVariants } from '../components/createVariants';
import { createPen } from '../drawing/createPen';
import { createPencil } from '../drawing/createPencil';
import { replaceNodeWithVectorFrame, type TracedImage } from '../drawing/replaceNodeWithVectorFrame';
import { createGuides } from '../guides/createGuides';
import { createHistory } from '../history/createHistory';
import { createIcons } from '../icons/createIcons';
import { createIssueFixes } from '../issues/createIssueFixes';
import { createPages } from '../pages/createPages';
import { createOverlays } from '../selection/createOverlays';
import { createPlay } from '../selection/createPlay';
import { createSelection } from '../selection/createSelection';
import { createStepping } from '../selection/createStepping';
import { createShaderFrames } from '../shaders/createShaderFrames';
import { setShaderPaint } from '../shaders/setShaderPaint';
import { createShapes } from '../shapes/createShapes';
import { arrangeInLine } from '../structure/arrangeInLine';
import { createAdoption } from '../structure/createAdoption';
import { createLayerOrder } from '../structure/createLayerOrder';
import { createMasking } from '../structure/createMasking';
import { createRenaming } from '../structure/createRenaming';
import { createStructure } from '../structure/createStructure';
import { createUnframing } from '../structure/createUnframing';
import { createEditorText } from '../text/createEditorText';
import { createTokenImport } from '../tokens/createTokenImport';
import { createLayerTypes } from '../update/createLayerTypes';
import { createNodePreviews } from '../update/createNodePreviews';
import { createNodeUpdates } from '../update/createNodeUpdates';
import { createTextRanges } from '../update/createTextRanges';
import { createVariables } from '../variables/createVariables';
import { setDocumentColorSpace } from '../variables/setDocumentColorSpace';
import { createViewport } from '../view/createViewport';
import { createEditorContext, type EditorOptions, firstPageId } from './createEditorContext';
import { createGraphBridge } from './createGraphBridge';
import { createInteractiveEdits } from './createInteractiveEdits';
import { joinAreas } from './joinAreas';

/** All that can be done with an open design. */
export type Editor = ReturnType<typeof createEditor>;

/** The editor of one design. It needs no page itself, and draws nothing: who draws listens to its requests. */
export function createEditor(options: EditorOptions = {}) {
  const context = createEditorContext(options);
  const { store, events, renderers, requestRepaint } = context;
  // Subscribed for the graph of the start here, and again in replaceGraph once the context holds
  // another.
  const bridge = createGraphBridge(context);
  bridge.subscribe();
  const [firstPage] = context.graph.getPages();
  // A background stored in the document wins over the host's theme; the theme's applies only where
  // the first page has none. This comes before showPageColor below, so that the colour shown is
  // already settled.
  if (options.state?.theme && firstPage && !hasStoredPageBackground(firstPage))
    resetPageBackground(context.graph, firstPage, options.state.theme);
  const selection = createSelection(context);
  const shaderFrames = createShaderFrames(context);
  if (options.shaderRasterizer) shaderFrames.setShaderRasterizer(options.shaderRasterizer);
  const pages = createPages(context, shaderFrames);
  pages.showPageColor();
  // nudging is a const declared further down, so this callback may run only once construction has
  // passed that line; called earlier, it would throw.
  const interactiveEdits = createInteractiveEdits(requestRepaint, () => nudging.flushNudge());
  const { beginInteractiveEdit } = interactiveEdits;
  // History takes the text ranges, and these take the text editor made here. Passing a function
  // breaks that circle, but it must not be called before history exists.
  const texts = createEditorText(context, () => history);
  const { textEditing } = texts;
  const textRanges = createTextRanges(textEditing.textEditor, context);
  const viewport = createViewport(context);
  const structure = createStructure(context);
  const overlays = createOverlays(context);
  // These groups are passed as values, not through functions as history is, so they have to be
  // made above this line.
  const components = createComponents(context, { pages, structure, viewport, overlays });
  const variants = createVariants(context, structure);
  // Where two of these groups share a method name, the later spread wins: viewport over variants,
  // variants over components.
  const clipboard = createClipboard(context, { ...components, ...variants, ...viewport });
  const updates = createNodeUpdates(context, textRanges);
  const layerTypes = createLayerTypes(context);
  const variables = createVariables(context);
  const previews = createNodePreviews({ context, updates, beginInteractiveEdit });
  const nudging = createNudging(context);
  const duplication = createDuplication(context, { variants, viewport });
  const history = createHistory(context, selection.validateEnteredContainer, textRanges, pages);
  // Given a function instead of the graph, so layout asked for after a replacement works on the
  // document that is open then.
  const { runLayoutForNode, runMutationWithLayout } = createLayoutScheduler(() => context.graph);

  /** Shows another document. The history stays. */
  function replaceGraph(graph: SceneGraph): void {
    // Open batches belong to the old document and are dropped while the context still holds it.
    // Finished steps are left to the caller: followEdits sorts them out afterwards.
    context.undo.discardBatches();
    context.graph = graph;
    bridge.subscribe();
    // Read before the store is written, as the comparison and the event below need the old page.
    const before = context.state.currentPageId;
    const currentPageId = firstPageId(graph);
    // Clears what refers to layers of the old graph or to a gesture under way there. The page
    // changes in the same write, so no subscriber sees a new page with an old hovered layer or
    // drop target.
    store.setState({
      currentPageId,
      enteredContainerId: null,
      hoveredNodeId: null,
      transforming: false,
      measurementMode: 'off',
      snapGuides: [],
      guides: { preview: null, hovered: null, selected: null, redline: null },
      layoutInsertIndicator: null,
      dropTargetId: null,
    });
    // Goes through the context and not into the write above, so that selection:changed is told, if
    // something was selected. Its listeners already find the new graph and page.
    context.setSelectedIds(new Set());
    pages.clearPageViewports();
    // Told even if the page id stays the same. Two documents can both open with a page of one id,
    // and then page:changed is left out, so whoever keeps something of the graph has to listen to
    // this event.
    events.emit('graph:replaced', graph);
    if (currentPageId !== before) events.emit('page:changed', currentPageId, before);
    context.requestRender();
  }

  // The joined areas are spread last, so one of their methods would replace a member of the same
  // name written above them. A spread also reads a getter once, which is why live values such as
  // the graph are getters here.
  return {
    // As a plain property this would go on naming the first document after replaceGraph.
    get graph() {
      return context.graph;
    },
    // A snapshot: the store puts a new object in its place with each change, so read it again
    // instead of keeping it.
    get state() {
      return context.state;
    },
    store,
    undo: context.undo,
    runLayoutForNode,
    runMutationWithLayout,
    recordStep: context.recordStep,
    beginStep: context.beginStep,
    // Looks up the graph at the call, so this and the next three stay right after a replacement,
    // even if a caller has taken them off the editor.
    getNode: (id: string) => context.graph.getNode(id),
    getImage: (hash: string) => context.graph.images.get(hash),
    getChildren: (id: string) => context.graph.getChildren(id),
    getPages: (includeInternal?: boolean) => context.graph.getPages(includeInternal),

    requestRender: context.requestRender,
    requestRefresh: context.requestRefresh,
    requestRepaint,
    textSelectionChanged: textEditing.host.textSelectionChanged,
    onEditorEvent: events.on,
    setNavigationPhase: context.setNavigationPhase,

    textEditing,

    get renderer() {
      return context.renderer;
    },
    // A copy, in the order of attachment; changing it attaches or removes nothing.
    get canvasRenderers() {
      return [...renderers];
    },
    attachCanvasRenderer(renderer: CanvasRenderer): void {
      // Adding a canvas twice keeps one entry in its old place, so it doesn't become the last
      // attached. Text follows after the set has changed, since it has to find the new canvas
      // there.
      renderers.add(renderer);
      texts.followRenderers();
    },
    removeCanvasRenderer(renderer: CanvasRenderer): void {
      // The canvas is only taken out of the set here, not destroyed; that is left to its owner.
      renderers.delete(renderer);
      texts.followRenderers();
    },

    // Inside the arrow the name means the imported function, not this property, so the method
    // doesn't call itself. The three below work alike.
    arrangeInLine: (ids: Iterable<string>, layoutMode: 'HORIZONTAL' | 'VERTICAL') =>
      arrangeInLine(context, updates, ids, layoutMode),
    setDocumentColorSpace: (space: ColorSpace, mode?: 'assign' | 'convert') =>
      setDocumentColorSpace(context, space, mode),
    setShaderPaint: (ids: readonly string[], list: 'fills' | 'strokes', index: number, preset: ShaderPreset) =>
      setShaderPaint(context, updates, ids, list, index, preset),
    replaceNodeWithVectorFrame: (id: string, traced: TracedImage) => replaceNodeWithVectorFrame(context, id, traced),

    replaceGraph,
    /** Goes on with the document as somebody else has left it, read with the same ids, and shows a page of that. Steps stay as long as they fit. */
    followEdits(graph: SceneGraph, edits: EditsElsewhere, pageId = firstPageId(graph)): void {
      // Kept because replaceGraph overwrites context.graph, while the fit check and the modes
      // still need the old document to compare with.
      const before = context.graph;
      // This and the sharing of layout trust come before the swap, so that the new graph is
      // prepared when listeners first hear of it.
      keepWording(before, graph, edits);
      shareLayoutTrust(before, graph);
      replaceGraph(graph);
      // replaceGraph has shown the first page; this goes on to the page asked for. It passes the
      // present count of switches as its generation.
      pages.commitPageSwitch({ pageId, generation: pages.pageSwitchCount() });
      // Runs after the swap, and judges the steps by both documents and the edits between them:
      // those that no longer fit are dropped, the others can still be undone.
      context.undo.keepFitting(createFitCheck(before, graph, edits));
      variables.followModes(before);
    },

    /** Lets go of what a design keeps of its file, once nobody shows it any more. */
    releaseGraphResources: () => releaseFigImportState(context.graph),
    dispose(): void {
      // Previews are cancelled but a pending nudge is carried out, so a move already made isn't
      // lost. The bridge ends last, because the steps before it may still change the document.
      previews.cancelNodePreviews();
      nudging.flushNudge();
      interactiveEdits.endInteractiveEdits();
      texts.end();
      shaderFrames.setShaderRasterizer(null);
      bridge.end();
    },

    ...joinAreas([
      interactiveEdits,
      selection,
      overlays,
      createPlay(context),
      pages,
      createShapes(context),
      structure,
      createMasking(context, structure),
      createUnframing(context, interactiveEdits.isInteractiveEditing),
      components,
      clipboard,
      createPlacing(context, clipboard.getInsertionParent),
      variants,
      createRenaming(context, variants),
      createComponentProperties(context, variants),
      createInstanceProperties(context, variants),
      createSlots(context, structure.wrapInAutoLayout),
      createBehaviours(context, variants),
      createLayerOrder(context),
      updates,
      layerTypes,
      createIssueFixes(context, { ...updates, ...layerTypes, ...duplication }),
      previews,
      nudging,
      createArranging(context, updates),
      variables,
      createTokenImport(context, variables, updates),
      createGuides(context),
      duplication,
      createSelectionTexts(context),
      createPen(context),
      createPencil(context),
      createIcons(context, options.icons),
      shaderFrames,
      createAdoption(context),
      createStepping(context, { ...selection, ...viewport, ...textEditing }),
      viewport,
      history,
    ]),
  };
}
