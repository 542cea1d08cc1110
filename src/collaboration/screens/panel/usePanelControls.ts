import { createContext, useContext } from 'react';
import type { BusyAction } from '../useBusyAction';
import type { CollaborationPanelAction } from './CollaborationPanelAction';

/** What the controls of the open panel share: one action runs at a time. */
export interface PanelControls extends Pick<BusyAction<CollaborationPanelAction>, 'run' | 'busy'> {
  /** An action runs, or the server can't be reached. */
  isDisabled: boolean;
  /** Runs the action after the user has confirmed it. */
  confirm(action: CollaborationPanelAction): void;
}

const Context = createContext<PanelControls | null>(null);

export const PanelControlsProvider = Context.Provider;

export function usePanelControls(): PanelControls {
  const controls = useContext(Context);
  if (!controls) throw new Error('This component stands outside the open panel.');
  return controls;
}
