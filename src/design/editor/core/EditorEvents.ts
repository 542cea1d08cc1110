import type { PreparedSvgImport } from '#design/formats';
import type { VersionCounters } from '#design/render';
import type { CanvasView, ColorSpace, Guide, NodeEvents, RotationPreview, SceneGraph } from '#design/scene';
import type { EditorTool, Navigation } from '../state/EditorState';

/** What the editor tells, with what comes along. */
export type EditorEvents = NodeEvents & {
  /** The document shows something else. */
  'render:requested': [versions: Pick<VersionCounters, 'renderVersion' | 'sceneVersion'>];
  /** Only the view, or what lies over the document. */
  'repaint:requested': [versions: Pick<VersionCounters, 'renderVersion' | 'sceneVersion'>];
  'viewport:changed': [view: CanvasView, before: CanvasView];
  'selection:changed': [ids: readonly string[], before: readonly string[]];
  'history:changed': [];
  'tool:changed': [tool: EditorTool, before: EditorTool];
  'navigation:changed': [navigation: Navigation, before: Navigation];
  'graph:replaced': [graph: SceneGraph];
  'page:changed': [pageId: string, before: string];
  'rotation:preview-changed': [preview: RotationPreview | null];
  'font:resolution-changed': [kind: string, detail: unknown];
  'document:color-space-changed': [colorSpace: ColorSpace];
  'guides:changed': [ownerId: string, guides: readonly Guide[]];
  /** The design has no room for what was typed on the canvas. */
  'typing:refused': [failure: unknown];
  /** What an SVG shows and the layers don't that were made of it. */
  'svg:simplified': [omitted: PreparedSvgImport['omitted']];
  'clipboard:images-missing': [counts: { total: number; missing: number; fetchAttempted: boolean }];
};
