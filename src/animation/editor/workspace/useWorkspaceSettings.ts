import { useSyncExternalStore } from 'react';
import type { WorkspaceSettings } from './WorkspaceSettings';
import { getWorkspaceSettings, subscribeWorkspaceSettings } from './workspaceSettingsStore';

/** The current settings; the component is drawn again when they change. */
export function useWorkspaceSettings(): WorkspaceSettings {
  return useSyncExternalStore(subscribeWorkspaceSettings, getWorkspaceSettings);
}
