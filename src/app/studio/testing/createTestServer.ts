/*
 * Plays the studio's server with plain fields, which a test can read and change while the studio
 * uses the methods. Listing, reading, uploading and deleting cloud projects pass through `own`,
 * which insists that the named user is the one signed in. Uploads and deletions must also name the
 * version they build on, and each that succeeds raises the revision that `/api/sync` reports. Many
 * other methods just give fixed answers.
 */
import type { AnimationProject } from '#animation/document';
import type { CommunityWork, ServerProject, SharedProjectInfo } from '#cloud';
import type { AccountUser } from '#platform';
import type { Server } from '../StudioServices';

/** A server in memory, with the rules for versions and sessions that the studio relies on. */
export interface TestServer extends Server {
  /** Who is signed in. */
  user: AccountUser | null;
  origin: string;
  /** The projects of all users, by their owner's id. */
  projects: Record<string, ServerProject[]>;
  /** What `user` can open. */
  sharedProjects: SharedProjectInfo[];
  works: CommunityWork[];
  /** Bytes that uploads have taken so far. */
  sent: number;
}

export function createTestServer(user: AccountUser | null): TestServer {
  // Only uploads and deletions move this. A test that edits `projects` directly leaves it as it
  // was, so `/api/sync` reports no change.
  let revision = 0;
  const deletedUsers = new Set<string>();
  // Looks at `server.user` at the time of the call, so a request for anna fails with 401 once
  // boris is signed in. A user's list is created when first asked for.
  const own = (userId: string) => {
    if (server.user?.id !== userId) throw Object.assign(new Error('Войдите в аккаунт'), { status: 401 });
    server.projects[userId] ??= [];
    return server.projects[userId];
  };
  const workOf = (id: string) => {
    const work = server.works.find((shown) => shown.id === id);
    if (!work) throw new Error('Работа не найдена');
    return work;
  };

  const server: TestServer = {
    user,
    origin: '',
    projects: {},
    sharedProjects: [],
    works: [],
    sent: 0,
    serverOrigin: () => server.origin,
    async setServerAddress(address) {
      if (address.includes('?')) throw new Error('Укажите только адрес сервера, без пути, пароля и параметров.');
      server.origin = address;
    },
    async fetchApi(path) {
      if (path === '/api/sync') return { revision: String(revision), userId: server.user?.id };
      throw Object.assign(new Error('Сервер недоступен'), { status: 404 });
    },
    serverAbilities: async () => ({}),
    sentBytes: () => server.sent,
    expectUser() {},
    loadServerConfig: async () => ({ emailLogin: true }),
    // Each call gives a new object, so callers can't count on getting the same user by identity.
    loadSessionUser: async () => server.user && { ...server.user },
    signIn: async () => {},
    async signOut() {
      server.user = null;
    },
    hasEndedSession: () => false,
    async deleteAccount() {
      // The id is needed for both steps here, so the user is signed out only afterwards.
      if (server.user) {
        delete server.projects[server.user.id];
        deletedUsers.add(server.user.id);
      }
      server.user = null;
    },
    // The list leaves out the project itself and gives its size, counted in characters of its
    // JSON.
    listCloudProjects: async (userId) => ({
      projects: own(userId).map(({ project, ...entry }) => ({ ...entry, byteLength: JSON.stringify(project).length })),
    }),
    findMissingProjects: async () => undefined,
    // Asks for no sign-in, unlike the calls through `own`. An id is returned only if its checksum
    // matches: a project stored as 'Logo' is held for the state 'Logo', not for 'Cat'.
    findHeldInCloud: async (ownerId, states) =>
      (server.projects[ownerId] ?? []).filter(({ id, checksum }) => checksum === states[id]).map(({ id }) => id),
    async getCloudProject(id, userId) {
      const project = own(userId).find((stored) => stored.id === id);
      if (!project) throw Object.assign(new Error('Проекта больше нет в облаке.'), { status: 404 });
      return { project };
    },
    async uploadCloudProject(project: AnimationProject, baseVersion = 0, userId) {
      const projects = own(userId);
      const known = projects.find(({ id }) => id === project.id);
      // An unknown project counts as version 0. A first upload with base 0 is stored as version 1,
      // the next needs base 1 and becomes 2, and a second one with base 0 fails with 409.
      if ((known?.version ?? 0) !== baseVersion) throw Object.assign(new Error('Версия устарела'), { status: 409 });
      // The title serves as checksum, so a test must change the title for an edit to show in it.
      const stored = { id: project.id, project, version: baseVersion + 1, checksum: project.title };
      server.projects[userId] = [...projects.filter(({ id }) => id !== project.id), stored];
      revision += 1;
      // An upload at revision 4 answers with '4' and '5', so a caller that last saw 4 can tell
      // that nothing came between.
      const revisions = { earlierRevision: String(revision - 1), revision: String(revision) };
      return { project: { id: stored.id, version: stored.version, checksum: stored.checksum }, ...revisions };
    },
    async deleteCloudProject(id, version, userId, checksum) {
      const projects = own(userId);
      const known = projects.find((project) => project.id === id);
      // A project that is already gone fails here too, since its version is undefined. This error
      // carries no status, unlike the one for uploads.
      if (known?.version !== version || known.checksum !== checksum) throw new Error('Версия устарела');
      server.projects[userId] = projects.filter((project) => project.id !== id);
      revision += 1;
    },
    secondsInCloud: async () => undefined,
    async getCreator(id) {
      if (deletedUsers.has(id)) throw Object.assign(new Error('Автор не найден.'), { status: 404 });
    },
    listSharedProjects: async () => server.sharedProjects,
    listOwnSharedProjects: async () => [],
    searchCommunity: async (text) => ({ works: server.works.filter(({ title }) => title.includes(text)) }),
    listOwnWorks: async (_, text) => ({
      works: server.works.filter(({ author, title }) => author.id === server.user?.id && title.includes(text)),
    }),
    getCommunityWork: async (id) => ({ work: workOf(id) }),
    listSavedWorks: async () => ({ works: server.works.filter(({ saved }) => saved) }),
    // Just echoes the wish. `listSavedWorks` goes by the `saved` field of `works`, which a test
    // sets itself.
    toggleSavedWork: async (_, saved) => ({ saved }),
    // The copy is only in the answer; it isn't added to `projects`.
    async forkCommunityWork(id, copyId) {
      const { project } = workOf(id);
      return { project: { id: copyId, project: { ...project, id: copyId }, version: 1 } };
    },
    acceptCommunityTerms: async () => {},
    // Needs a project that the signed-in user has in the cloud. The work is returned but not added
    // to `works`, so a search won't find it.
    async publishCommunityWork(projectId, title, description) {
      const stored = server.projects[server.user?.id ?? '']?.find(({ id }) => id === projectId);
      if (!stored || !server.user) throw new Error('Проект не найден');
      return {
        work: {
          id: projectId,
          title,
          description,
          author: server.user,
          project: stored.project,
          saved: false,
          saves: 0,
        },
      };
    },
    deleteCommunityWork: async () => {},
    togglePackageSaved: async () => {},
    countView: async () => {},
  };
  return server;
}
