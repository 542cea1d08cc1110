import type { StoreApi } from 'zustand/vanilla';
import type { SharedPanelProps } from '#animation/editor/ui';
import type { CollaborationSession } from '#collaboration/session';
import type { ApiRequest, AskedFor, Clock } from '#platform';
import type { Requests } from '#server';
import type { ProjectPanelState } from './ProjectPanelState';

/** What the panel uses of the open shared project. */
export type PanelSession = Pick<
  CollaborationSession,
  | 'userId'
  | 'origin'
  | 'onMetadata'
  | 'getSnapshot'
  | 'subscribe'
  | 'flush'
  | 'follow'
  | 'setFollowPolicy'
  | 'retryConnection'
  | 'acceptServer'
  | 'forget'
  | 'updateMembership'
>;

/** What the editor does for the panel, and all that lies outside both. */
export interface PanelServices extends Omit<SharedPanelProps, 'selectedCommentId' | 'onDismissComment' | 'Editor'> {
  request(path: string, options: ApiRequest): Promise<unknown>;
  currentOrigin(): string;
  readonly clock: Clock;
  isVisible(): boolean;
  /** Where the window's events are heard. */
  readonly events: EventTarget;
}

/** What the parts of the panel share. */
export interface PanelParts {
  readonly session: PanelSession;
  readonly services: PanelServices;
  readonly store: StoreApi<ProjectPanelState>;
  readonly ask: RoomRequest;
}

/**
 * Asks the server about the shared project, by a line of its table without the project's own path. Pictures travel by reference in both
 * directions. The answer goes on as the server is known to send it.
 */
export type RoomRequest = <Line extends RoomLine>(
  line: Line,
  ...asked: AskedFor<WholeLine<Line>, 'roomId'>
) => Promise<Requests[WholeLine<Line>]['answer']>;

type RoomLine = {
  [Line in keyof Requests]: Line extends `${infer Method} /api/collaboration/projects/:roomId/${infer Path}`
    ? `${Method} /${Path}`
    : never;
}[keyof Requests];

type WholeLine<Line extends RoomLine> = Line extends `${infer Method} ${infer Path}`
  ? keyof Requests & `${Method} /api/collaboration/projects/:roomId${Path}`
  : never;
