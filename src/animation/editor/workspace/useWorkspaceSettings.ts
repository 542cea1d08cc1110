import { useSyncExternalStore } from 'react';
import type { WorkspaceSettings } from './WorkspaceSettings';
import { workspaceSettings } from './WorkspaceSettings';

/** The current settings; the component is drawn again when they change. */
export function useWorkspaceSettings(): WorkspaceSettings {
  return useSyncExternalStore(workspaceSettings.subscribe, workspaceSettings.get);
}
