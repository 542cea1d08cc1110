import { createStore, type StoreApi } from 'zustand/vanilla';
import type { CollaborationSnapshot } from '#collaboration/session';
import { derivedStore, failureMessage, type ReadableStore } from '#platform';
import { discussionActions } from '../comments/discussionActions';
import { checkpointActions } from '../history/checkpointActions';
import { peopleActions } from '../people/peopleActions';
import { createVariantEditing } from '../variants/createVariantEditing';
import { variantActions } from '../variants/variantActions';
import type { CollaborationPanelAction, PanelActions } from './CollaborationPanelAction';
import { createPanelLists } from './createPanelLists';
import { createRoomRequest } from './createRoomRequest';
import type { PanelParts, PanelServices, PanelSession } from './PanelServices';
import { closedPanel, type PanelTab, type ProjectPanelState } from './ProjectPanelState';
import { projectActions, projectToKeep } from './projectActions';

/** What the panel's screens show: its own lists, and the shared project as the session has it. */
export interface CollaborationPanelState extends ProjectPanelState {
  readonly snapshot: CollaborationSnapshot;
}

export type ProjectPanel = ReturnType<typeof createProjectPanel>;

/** Everything around an open shared project: its members, comments, history, checkpoints and variants. */
export function createProjectPanel(session: PanelSession, services: PanelServices) {
  let running = new AbortController();
  const own = createStore(() => closedPanel);
  const ask = createRoomRequest(session, services, () => running.signal);
  const parts: PanelParts = { session, services, store: own, ask };
  const lists = createPanelLists(parts);
  const actions: PanelActions = {
    ...peopleActions(parts),
    ...discussionActions(parts),
    ...checkpointActions(parts),
    ...variantActions(parts),
    ...projectActions(parts),
    'history.load': ({ before, author }) => lists.loadHistory(before, author),
  };
  const store: ReadableStore<CollaborationPanelState> = derivedStore([own, session], () => ({
    ...own.getState(),
    snapshot: session.getSnapshot(),
  }));

  return {
    store,
    session,
    context: services.context,
    /** By what they are about. */
    unsentTexts: new Map<string, string>(),
    /** The result ends the panel: what is still on its way is given up. */
    start(): () => void {
      running = new AbortController();
      const end = lists.start();
      return () => {
        running.abort();
        end();
      };
    },
    /** Fails with the reason when the action can't be done. */
    async run(action: CollaborationPanelAction): Promise<void> {
      await (actions[action.type] as (action: CollaborationPanelAction) => unknown)(action);
      lists.showOwnDeed();
    },
    open(tab: PanelTab = 'people'): void {
      services.onPause();
      own.setState({ tab });
    },
    close: () => own.setState({ tab: null, warning: '' }),
    closePreview: () => own.setState({ preview: null }),
    variantEditing: createVariantEditing(parts, lists.showOwnDeed),
    /** The way out of a conflict in which nothing is lost. Shows failures. */
    saveLocalCopy: () => shown(own, () => services.onLocalCopy(projectToKeep(session))),
    /** The way out of a conflict in which the edits that didn't fit are dropped. Shows failures. */
    acceptServer: () => shown(own, () => session.acceptServer()),
    /** The way out for whoever isn't let in any more and wants no copy. Shows failures. */
    leave: () => shown(own, () => actions['project.leave']({ type: 'project.leave' })),
  };
}

async function shown(store: StoreApi<ProjectPanelState>, act: () => unknown): Promise<void> {
  try {
    await act();
  } catch (failure) {
    store.setState({ warning: failureMessage(failure) });
  }
}
