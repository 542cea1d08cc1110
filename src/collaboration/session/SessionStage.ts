import type { CollaborationStatus } from './SessionState';

/** What an open shared project is at, seen from three sides. `steps` has every way from one place to another. */
export interface SessionStage {
  readonly life: SessionLife;
  readonly edits: SessionEdits;
  readonly line: SessionLine;
}

type SessionLife =
  /** The device's record has yet to be read: nothing connects, and nothing is written in its place. */
  'unread' | 'open' | 'closing' | 'closed';

/** Unless the user's edits fit, they wait, no more can be made, and the user may save a copy and accept the server's version. */
type SessionEdits =
  | 'fit'
  /** They fit, but the server has no room for them now, for anybody or for this user. They are sent again, and more can be made meanwhile. */
  | 'withoutRoom'
  /** The user may no longer change the project. That alone keeps the edits from the server, so they go on as soon as it ends. */
  | 'lockedOut'
  /** What another window left behind doesn't fit. This window's own edits are sound. */
  | 'leftMisfit'
  | 'misfit';

type SessionLine =
  | 'connecting'
  | 'reconnecting'
  | 'offline'
  /** The server answers, but doesn't let this user in. It is asked again, as that may change. */
  | 'refused'
  | 'ready';

export const firstStage: SessionStage = { life: 'unread', edits: 'fit', line: 'connecting' };

/** Where an event leads: from anywhere to one place, or from some places only. Elsewhere it changes nothing. */
export type Ways<Place extends string> = Place | { readonly [From in Place]?: Place };

type Step = { readonly [Side in keyof SessionStage]?: Ways<SessionStage[Side]> };

const steps = {
  recordRead: { life: { unread: 'open' } },
  closeBegan: { life: { unread: 'closing', open: 'closing' } },
  closed: { life: 'closed' },

  hadNoRoom: { edits: { fit: 'withoutRoom' } },
  gotRoom: { edits: { withoutRoom: 'fit' } },
  lostRights: { edits: { fit: 'lockedOut', withoutRoom: 'lockedOut' } },
  gotRights: { edits: { lockedOut: 'fit' } },
  leftEditsFailed: { edits: { fit: 'leftMisfit', withoutRoom: 'leftMisfit' } },
  editsFailed: { edits: 'misfit' },
  serverAccepted: { edits: 'fit', line: { connecting: 'offline', reconnecting: 'offline' } },

  dialled: { line: { offline: 'connecting', ready: 'connecting' } },
  dialledAgain: { line: { connecting: 'reconnecting', offline: 'reconnecting', ready: 'reconnecting' } },
  becameReady: { line: 'ready' },
  hungUp: { line: 'reconnecting' },
  failed: { line: 'offline' },
  wasRefused: { line: 'refused' },
  /** Whoever edits has to know that nobody sees it yet. */
  edited: { line: { connecting: 'offline', reconnecting: 'offline' } },
} satisfies Record<string, Step>;

export type SessionEvent = keyof typeof steps;

export function stageAfter({ life, edits, line }: SessionStage, event: SessionEvent): SessionStage {
  const step: Step = steps[event];
  return { life: placeAfter(life, step.life), edits: placeAfter(edits, step.edits), line: placeAfter(line, step.line) };
}

export function placeAfter<Place extends string>(place: Place, ways: Ways<Place> | undefined): Place {
  return (typeof ways === 'object' ? ways[place] : ways) ?? place;
}

/** Whether nothing keeps the user's edits from the server but the way there and the room. */
export const doEditsFit = ({ edits }: SessionStage) => edits === 'fit' || edits === 'withoutRoom';

/** What the user reads of it. `isUnderWay` tells that the server lacks some of the edits, or the page some of what the server has told. */
export function statusAt(stage: SessionStage, isUnderWay: boolean): CollaborationStatus {
  if (!doEditsFit(stage)) return 'conflict';
  const { line } = stage;
  if (line === 'ready') return isUnderWay ? 'syncing' : 'synced';
  return line === 'refused' ? 'offline' : line;
}
