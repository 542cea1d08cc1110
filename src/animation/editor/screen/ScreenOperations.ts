import type { KeyframeMode } from '#animation/timeline';
import type { CanvasToolName } from '../canvas/tools/canvasTools';
import type { EditorPanel, EditorSheet } from '../EditorState';

/** Tools, panels and sheets. */
export interface ScreenOperations {
  chooseTool(tool: CanvasToolName): void;
  /** A tool by the name that the host shell's toolbar gives it. */
  chooseChromeTool(name: string): void;
  showPanel(panel: EditorPanel): void;
  /** Gives the timeline its room back. Tells whether another panel had it. */
  closePanel(): boolean;
  /** Opens the properties panel and scrolls to one of its sections. */
  revealPropertySection(section?: string): void;
  openSheet(sheet: EditorSheet): void;
  closeSheet(): void;
  setKeyframeMode(mode: KeyframeMode): void;
  toggleAutoKey(): void;
  toggleAspectLock(): void;
  notify(text: string): void;
  notifyFailure(failure: unknown): void;
}
