/*
 * `src/collaboration/session/` has one `CollaborationSession` for each open shared project. What it is at, and every way from there, stands in
 * `SessionStage.ts`. `edits/` puts the user's own steps on top of the server's project and never waits; `device/` keeps all of it on the device
 * before anything goes out, in a record that belongs to one window, and hands what windows left behind to one that is open, and the list of shared
 * projects shows it also when the server no longer does; `connection/` opens the socket again and again; `media/` sends each picture once, by its
 * hash.
 *
 * With every answer of the server the editor gets a new record, also where nothing changed in it, so whatever takes long compares the project with
 * the one it began with by `sameJson`. Tests have a whole room with a server of its own (`testing/createTestRoom.ts`).
 *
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
