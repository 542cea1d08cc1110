import { createStore } from 'zustand/vanilla';
import { type AnimationProject, createProject, type ProjectSummary } from '#animation/document';
import { type CollaborationRoom, isRetryableError, type RoomRole, shareProject } from '#collaboration/session';
import { type ApiRequest, askThrough, failureMessage } from '#platform';
import { invitationToken } from './invitationToken';

export type CollaborationLibraryAction =
  | { type: 'library.login' }
  | { type: 'library.refresh' }
  | { type: 'library.open'; id: string }
  /** `localProjectId` may be `newProjectId`. */
  | { type: 'library.create'; localProjectId: string; name: string }
  | { type: 'library.join'; invitation: string };

export const newProjectId = '$new';

/** A shared project in the list, from the server or from this device. */
export interface ListedRoom {
  readonly id: string;
  readonly title: string;
  readonly role: RoomRole;
  readonly revision: number;
  readonly updatedAt?: string;
  readonly archived?: boolean;
  /** This device has edits that the server lacks. */
  readonly hasUnsent?: boolean;
  /** The server doesn't let the user in any more, or its data came back from a backup that is older. What the device has can still be reached. */
  readonly isOnlyHere?: boolean;
}

export interface RoomLibraryState {
  rooms: readonly ListedRoom[];
  isLoading: boolean;
  /** The list is what this device has kept. */
  isOffline: boolean;
  /** Why the list isn't the server's, or "". */
  message: string;
}

export interface RoomLibraryServices {
  /** The account that the library is for; none for a guest. */
  userId: string | undefined;
  origin: string;
  currentOrigin(): string;
  request(path: string, options?: ApiRequest): Promise<unknown>;
  listCachedRooms(origin: string, userId: string): Promise<readonly ListedRoom[]>;
  listUnsentRooms(origin: string, userId: string): Promise<readonly ListedRoom[]>;
  readCachedRoom(origin: string, userId: string, roomId: string): Promise<CollaborationRoom | undefined>;
  /** The account's own projects. */
  projects(): readonly Pick<ProjectSummary, 'id'>[];
  /** One of them with its content. */
  readProject(project: Pick<ProjectSummary, 'id'>): Promise<AnimationProject | undefined>;
  onRequireLogin(): void;
  onOpen(room: CollaborationRoom): Promise<void>;
}

export type RoomLibrary = ReturnType<typeof createRoomLibrary>;

/** The shared projects of one account: their list, and the ways into one. It ends with the account. */
export function createRoomLibrary(services: RoomLibraryServices) {
  const { userId, origin, request } = services;
  const ask = askThrough(request);
  const store = createStore<RoomLibraryState>(() => ({ rooms: [], isLoading: false, isOffline: false, message: '' }));
  let isEnded = true;
  let loads = 0;
  const isCurrent = () => !isEnded && services.currentOrigin() === origin;

  async function load(): Promise<void> {
    if (!userId) return;
    loads += 1;
    const load = loads;
    store.setState({ isLoading: true });
    const change = await listRooms(userId);
    if (isCurrent() && load === loads) store.setState({ ...change, isLoading: false });
  }

  async function listRooms(userId: string): Promise<Omit<RoomLibraryState, 'isLoading'>> {
    try {
      // Before the server is asked, or a project that was begun just now would seem to be unknown to it.
      const kept = listKept(userId);
      const { projects } = await ask('GET /api/collaboration/projects');
      return { rooms: withKept(projects, await kept), isOffline: false, message: '' };
    } catch (failure) {
      if (!isRetryableError(failure)) return { rooms: [], isOffline: false, message: failureMessage(failure) };
    }
    return services.listCachedRooms(origin, userId).then(
      (rooms) => ({ rooms, isOffline: true, message: offlineMessage }),
      (failure) => ({ rooms: [], isOffline: true, message: failureMessage(failure) }),
    );
  }

  /** What this device has, marked where the server lacks some of it. */
  async function listKept(userId: string): Promise<readonly ListedRoom[]> {
    try {
      const unsent = new Set((await services.listUnsentRooms(origin, userId)).map(({ id }) => id));
      const rooms = await services.listCachedRooms(origin, userId);
      return rooms.map((room) => (unsent.has(room.id) ? { ...room, hasUnsent: true } : room));
    } catch (failure) {
      console.warn('Shared projects that only this device has can’t be listed:', failure);
      return [];
    }
  }

  function withKept(projects: readonly ListedRoom[], kept: readonly ListedRoom[]): readonly ListedRoom[] {
    const listed = new Set(projects.map(({ id }) => id));
    // Whoever was a member to the end got a copy under the same id.
    const copies = new Set(services.projects().map(({ id }) => id));
    const gone = kept
      .filter(({ id, hasUnsent }) => !listed.has(id) && (hasUnsent || !copies.has(id)))
      .map((room) => ({ ...room, isOnlyHere: true }));
    const hasUnsent = (room: ListedRoom) => kept.some((each) => each.id === room.id && each.hasUnsent);
    return [
      ...gone.filter(hasUnsent),
      ...projects.map((room) => (hasUnsent(room) ? { ...room, hasUnsent: true } : room)),
      ...gone.filter((room) => !hasUnsent(room)),
    ];
  }

  async function findRoom(id: string, userId: string): Promise<CollaborationRoom> {
    try {
      return (await ask('GET /api/collaboration/projects/:roomId', { roomId: id })).room;
    } catch (failure) {
      check();
      const listed = store.getState().rooms.find((room) => room.id === id);
      const mayUseDevice = listed?.hasUnsent || listed?.isOnlyHere || isRetryableError(failure);
      const cached = mayUseDevice && (await services.readCachedRoom(origin, userId, id));
      if (cached) return cached;
      throw failure;
    }
  }

  async function projectToShare(localProjectId: string, name: string): Promise<AnimationProject> {
    const project =
      localProjectId === newProjectId
        ? createProject('Новый совместный проект')
        : await services.readProject({ id: localProjectId });
    if (!project) throw new Error('Проект не найден.');
    return { ...project, title: name.trim() || project.title };
  }

  function check(): void {
    if (!isCurrent()) throw new Error('Аккаунт изменился. Откройте проект ещё раз.');
  }

  async function roomFor(
    action: Exclude<CollaborationLibraryAction, { type: 'library.login' | 'library.refresh' }>,
    userId: string,
  ): Promise<CollaborationRoom> {
    if (action.type === 'library.open') return findRoom(action.id, userId);
    if (action.type === 'library.create')
      return shareProject(await projectToShare(action.localProjectId, action.name), request);
    const body = { token: invitationToken(action.invitation) };
    return (await ask('POST /api/collaboration/join', { body })).room;
  }

  return {
    store,
    /** Loads the list. The result ends the library: what is still on its way changes nothing then. */
    start(): () => void {
      isEnded = false;
      load();
      return () => {
        isEnded = true;
      };
    },
    async run(action: CollaborationLibraryAction): Promise<void> {
      if (action.type === 'library.login') return services.onRequireLogin();
      if (!userId) throw new Error('Войдите в аккаунт для совместной работы.');
      check();
      if (action.type === 'library.refresh') return load();
      const room = await roomFor(action, userId);
      check();
      await services.onOpen(room);
    },
  };
}

const offlineMessage = 'Нет связи с сервером. Показаны проекты, сохранённые на этом устройстве.';
