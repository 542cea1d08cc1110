import type { CollaborationOperation } from '#collaboration/document';
import { type ApiRequest, type Clock, fetchApi, pageClock, serverOrigin } from '#platform';
import type { CollaborationRoom } from './CollaborationRoom';
import type { RoomSocket } from './connection/RoomConnection';
import { type ClaimedRecord, claimRecord } from './device/claimRecord';
import { dropEdits, forgetRecords, leaveCache, readCollaborationCache, writeCache } from './device/collaborationCache';
import { downloadSharedMedia } from './media/downloadSharedMedia';
import type { SharedMediaOptions } from './media/SharedMedia';
import { uploadSharedMedia } from './media/uploadSharedMedia';
import type { CollaborationCacheEntry } from './SessionState';

/** All that lies outside a session. Tests put their own in place. */
export interface CollaborationSessionDependencies {
  request(path: string, request: ApiRequest): Promise<unknown>;
  currentOrigin(): string;
  currentUserId(): string | undefined;
  openSocket(address: string): RoomSocket;
  claimRecord(key: string): Promise<ClaimedRecord>;
  readCache(key: string): Promise<CollaborationCacheEntry | undefined>;
  writeCache(key: string, entry: CollaborationCacheEntry): Promise<void>;
  /** Keeps the entry although the page ends and no longer hears whether that has worked. */
  leaveCache(key: string, entry: CollaborationCacheEntry): Promise<void>;
  /** Forgets a record's edits, which are kept elsewhere now. */
  dropEdits(key: string): Promise<void>;
  /** Forgets the project, unless there are edits left that the server lacks. */
  forgetRecords(key: string): Promise<void>;
  /** The operation with short references in place of its pictures, which the server has then. */
  encodeOperation(operation: CollaborationOperation, media: SharedMediaOptions): Promise<CollaborationOperation>;
  decodeOperation(operation: CollaborationOperation, media: SharedMediaOptions): Promise<CollaborationOperation>;
  decodeRoom(room: CollaborationRoom, media: SharedMediaOptions): Promise<CollaborationRoom>;
  /** Whether the server has a newer studio than this page, which then opens anew; nothing without an answer. */
  leaveIfOutdated(): Promise<boolean | undefined>;
  readonly clock: Clock;
  /** The window, with its "online" events. */
  readonly events: EventTarget;
  isVisible(): boolean;
  isOnline(): boolean;
}

export const pageOrigin = () => serverOrigin() || location.origin;

export const browserDependencies = (userId: string): CollaborationSessionDependencies => ({
  request: fetchApi,
  currentOrigin: pageOrigin,
  currentUserId: () => userId,
  openSocket: (address) => new WebSocket(address),
  claimRecord,
  readCache: readCollaborationCache,
  writeCache,
  leaveCache,
  dropEdits,
  forgetRecords,
  encodeOperation: uploadSharedMedia,
  decodeOperation: downloadSharedMedia,
  decodeRoom: downloadSharedMedia,
  leaveIfOutdated: async () => false,
  clock: pageClock,
  events: globalThis as unknown as EventTarget, // in a page it is the window
  isVisible: () => document.visibilityState === 'visible',
  isOnline: () => navigator.onLine,
});
