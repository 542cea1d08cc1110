import type { PanelSession } from '#collaboration/screens/ui';
import type { CollaborationSession } from '#collaboration/session';

/** What the editor and the panel around it use of a shared project. The host opens and closes it. */
export type EditorSession = PanelSession &
  Pick<
    CollaborationSession,
    | 'onProject'
    | 'onFollow'
    | 'start'
    | 'edit'
    | 'beginAction'
    | 'endAction'
    | 'undo'
    | 'redo'
    | 'manualInteraction'
    | 'updatePresence'
  >;
