import { clamp } from '#basics';
import { createStoredSettings } from '#platform';

/** How the user has arranged the editor on this device. */
export interface WorkspaceSettings {
  /** How fast scrolling moves the time; a factor. */
  scrollSensitivity: number;
  /** "auto" puts the timeline under everything in large windows; "stacked" always has it under the canvas. */
  layout: 'auto' | 'stacked';
  /** Whole pixels. */
  desktopTimelineHeight: number;
}

export const defaultWorkspaceSettings: WorkspaceSettings = {
  scrollSensitivity: 1,
  layout: 'auto',
  desktopTimelineHeight: 260,
};

export const [leastTimelineHeight, greatestTimelineHeight] = [180, 560];

/** Settings from stored data of any kind, each with its default where it can't be used. */
export function normalizeWorkspaceSettings(value: unknown): WorkspaceSettings {
  const { scrollSensitivity, layout, desktopTimelineHeight } = { ...(value as Partial<WorkspaceSettings> | null) };
  return {
    scrollSensitivity: clamp(numberOr(scrollSensitivity, defaultWorkspaceSettings.scrollSensitivity), 0.25, 4),
    layout: layout === 'stacked' ? layout : 'auto',
    desktopTimelineHeight: clamp(
      Math.round(numberOr(desktopTimelineHeight, defaultWorkspaceSettings.desktopTimelineHeight)),
      leastTimelineHeight,
      greatestTimelineHeight,
    ),
  };
}

function numberOr(value: unknown, fallback: number): number {
  return Number.isFinite(value) ? (value as number) : fallback;
}

/** The settings of this device. */
export const workspaceSettings = createStoredSettings('frestovane.workspace.v1', normalizeWorkspaceSettings);
