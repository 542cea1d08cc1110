/*
 * `src/collaboration/screens/` has a headless controller for the list of shared projects (`library/createRoomLibrary.ts`) and one for the panel
 * (`panel/createProjectPanel.ts`). Each control of the panel asks for a `CollaborationPanelAction`; what an action does stands in the folder of
 * its part, such as `history/checkpointActions.ts`. Nothing there changes the project: the server does, and the session brings what came of it.
 *
 * The editor takes part by `joinSession` for as long as the host gives it a session, keeps what it shows of the others in `state.shared`, and
 * hands the panel a component in which variants are edited: the editor once more, with the rooms that its host gave it.
 */

import './texts';

export { CollaborationRoomLibraryController } from './library/CollaborationRoomLibraryController';
export { CollaborationProjectPanel } from './panel/CollaborationProjectPanel';
