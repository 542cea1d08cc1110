import { createStoreContext } from '#platform/ui';
import type { CollaborationPanelState, ProjectPanel } from './createProjectPanel';

/** The panel with its operations, or with a selector what a component shows of its state. */
export const [PanelProvider, usePanel] = createStoreContext<ProjectPanel, CollaborationPanelState>();
