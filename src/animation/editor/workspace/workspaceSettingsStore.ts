import { defaultWorkspaceSettings, normalizeWorkspaceSettings, type WorkspaceSettings } from './WorkspaceSettings';

const workspaceSettingsKey = 'frestovane.workspace.v1';

/** The current settings. The record is replaced on every change, so a change shows by identity. */
export function getWorkspaceSettings(): WorkspaceSettings {
  return current;
}

export function updateWorkspaceSettings(changes: Partial<WorkspaceSettings>): void {
  current = normalizeWorkspaceSettings({ ...current, ...changes });
  try {
    localStorage.setItem(workspaceSettingsKey, JSON.stringify(current));
  } catch {
    // A device that stores nothing keeps the choice for as long as the page lives.
  }
  publish();
}

/** Calls `listener` after every change, also one made in another window; the result ends that. */
export function subscribeWorkspaceSettings(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

function readWorkspaceSettings(): WorkspaceSettings {
  try {
    return normalizeWorkspaceSettings(JSON.parse(localStorage.getItem(workspaceSettingsKey) ?? 'null'));
  } catch {
    return { ...defaultWorkspaceSettings };
  }
}

let current = readWorkspaceSettings();

const listeners = new Set<() => void>();

function publish(): void {
  for (const listener of listeners) listener();
}

if (typeof window !== 'undefined')
  addEventListener('storage', ({ key }) => {
    if (key !== workspaceSettingsKey) return;
    current = readWorkspaceSettings();
    publish();
  });
