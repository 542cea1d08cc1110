/*
 * Leads four people at random through shared projects while windows die, networks drop, the server
 * is killed or set back, and owners archive projects or delete their accounts. Each drawn layer
 * has a name of its own, which enters the person's kept names only once the session has promised
 * to hold it. Now and then meet brings server and networks back, lets all windows and devices hand
 * over what they have, and then lookFor demands each kept name from the server or from saved
 * copies. The acts share the newest project through rooms, owner and path, which begin sets
 * together.
 */
import { expect, onTestFinished, test } from 'vitest';
import { type AnimationProject, createLayer, createProject } from '#animation/document';
import { type CollaborationCacheEntry, hasWork } from '#collaboration/session/testing';
import { createChance } from '#platform/testing';
import { answerTo, openSession } from '../../server/collaboration/testing/openSession';
import { signIn } from '../../server/testing/killableServer';
import { startServer } from './startServer';
import { walkFailure } from './walkFailure';

const seed = Number(process.env.WALK_SEED ?? 1);
const steps = Number(process.env.WALK_STEPS ?? 150);

/** More layers than this would leave no place for the next ones. */
const mostLayers = 120;

type Ask = Awaited<ReturnType<typeof signIn>>;
type Window = Awaited<ReturnType<typeof openSession>>;

/**
 * An account with its one device. All windows of a person share the device's map, so what a killed
 * window leaves there can be taken over by a later one.
 */
interface Person {
  name: string;
  ask: Ask;
  /** What their one device keeps. */
  device: Map<string, CollaborationCacheEntry>;
  isOnline: boolean;
  /**
   * Oldest first. The edit, close and kill acts count on at least one being there, which step sees
   * to.
   */
  windows: Window[];
  /** Names of layers that were confirmed, or that the device had taken. */
  kept: Set<string>;
  /** Names of layers in copies that this person saved. */
  copied: Set<string>;
}

const post = (body: object) => ({ method: 'POST', body: JSON.stringify(body) });
const namesIn = ({ layers }: Pick<AnimationProject, 'layers'>) => layers.map(({ name }) => name);

// Without retries, since a second run that passes would hide a failure. 150 steps get 270 seconds.
test('whoever loses a project, its owner, the server’s last hours or a window finds all that was kept', {
  timeout: 120_000 + steps * 1000,
  retry: 0,
}, async () => {
  const chance = createChance(seed);
  const server = await startServer();
  onTestFinished(server.end);
  const log: string[] = [];
  let made = 0;
  const newPerson = async (name: string): Promise<Person> => ({
    name,
    ask: await signIn(server.address, name),
    device: new Map(),
    isOnline: true,
    windows: [],
    kept: new Set(),
    copied: new Set(),
  });
  const people = await Promise.all(['Анна', 'Борис', 'Вера', 'Глеб'].map(newPerson));
  // One that knew nothing of an account would be no help to its user.
  await server.backUp();
  // Ids of all projects begun, newest last. New windows open the last one, while meet and lookFor
  // go through all of them.
  const rooms: string[] = [];
  let owner = people[0];
  let path = '';

  /** Somebody begins a project, and all others come. */
  async function begin(): Promise<void> {
    owner = chance.pick(people);
    const project = createProject('Вместе');
    const common = createLayer('star', project, { name: 'общий' });
    const { room } = await answerTo(
      owner.ask,
      '/api/collaboration/projects',
      post({ project: { ...project, layers: [common] } }),
    );
    rooms.push(room.id);
    path = `/api/collaboration/projects/${room.id}`;
    // Invitations use owner and path, so both must be set by now.
    for (const person of people) if (person !== owner) await invite(person);
  }

  async function invite({ ask }: Person): Promise<void> {
    const { token } = await answerTo(owner.ask, `${path}/invites`, post({ role: 'editor' }));
    await answerTo(ask, '/api/collaboration/join', post({ token }));
  }

  const openWindow = async (person: Person, roomId = rooms[rooms.length - 1]) => {
    // The window joins the list only after it has opened, so a failed opening leaves the list as
    // it was. The loop in meet relies on that.
    const window = await openSession(server.address, person.ask, roomId, person.device);
    if (!person.isOnline) window.cutOff();
    person.windows.push(window);
  };

  function saveCopy({ copied }: Person, { session }: Window): void {
    // While there is a recovery, it holds the edits that the project lacks, so it goes first.
    const { recovery, project } = session.getSnapshot();
    for (const name of namesIn(recovery ?? project)) copied.add(name);
  }

  /** The user saves a copy of what can't go on, and drops it here. */
  async function endConflict(person: Person, window: Window): Promise<void> {
    // The copy comes first, because accepting the server's state gives up the edits.
    saveCopy(person, window);
    await window.session.acceptServer();
  }

  async function edit(person: Person, change: (project: AnimationProject) => AnimationProject): Promise<boolean> {
    const window = chance.pick(person.windows);
    if (window.status() === 'conflict') await endConflict(person, window);
    try {
      window.edit(change);
      await window.session.flush();
    } catch {
      return false; // the user is told, and nothing was promised
    }
    // True only if the flush went through and left no conflict. After false the layer may still
    // turn up, but nobody demands it.
    return window.status() !== 'conflict';
  }

  // Being offline cuts only windows off, while ask goes straight to the server. So acts in the
  // owner's name have to check the network themselves.
  const isOwnerReachable = () => server.isRunning && owner.isOnline;
  async function changeMember(method: string, { ask }: Person, body: object = {}): Promise<void> {
    const request = { method, body: JSON.stringify(body) };
    try {
      await answerTo(owner.ask, `${path}/members/${ask.userId}`, request);
    } catch (failure) {
      if (Object(failure).status !== 404) throw failure; // nobody is a member twice, or once removed
    }
  }

  const add = (name: string) => (project: AnimationProject) => ({
    ...project,
    layers: [...project.layers, createLayer('star', project, { name })],
  });

  // The keys are what step picks from and writes to the log. A string that an act returns is added
  // to its log line.
  const acts: Record<string, (person: Person) => unknown> = {
    async draw(person) {
      // The counter goes up even if the edit fails, so no name is used twice, by whomever.
      const name = `${person.name} ${++made}`;
      if (await edit(person, add(name))) person.kept.add(name);
      return name;
    },
    // Here owner is the name of the person who acts and hides the project's owner outside.
    async 'open, draw and close at once'({ name: owner, ask, device, isOnline, kept }) {
      if (!server.isRunning || !isOnline) return;
      const name = `${owner} ${++made}`;
      let window: Window | undefined;
      try {
        window = await openSession(server.address, ask, rooms[rooms.length - 1], device, false);
        window.edit(add(name));
        // No flush comes before this: a close that goes through is enough for the name to count as
        // kept.
        await window.session.close();
      } catch {
        // Whoever may only look, or isn't let in, is told, and leaves.
        await window?.session.close().catch(() => {});
        return;
      }
      kept.add(name);
      return name;
    },
    // All change x of the one common layer, each with a new value, so that windows get in each
    // other's way. No name is kept for it.
    contest: (person) =>
      edit(person, (project) => ({
        ...project,
        layers: project.layers.map((layer) => (layer.name === 'общий' ? { ...layer, x: ++made } : layer)),
      })),
    async 'close a window'(person) {
      await person.windows
        .splice(0, 1)[0]
        .session.close()
        .catch(() => {}); // in a conflict, which stays on the device
    },
    'kill a window'(person) {
      person.windows.splice(chance.whole(0, person.windows.length - 1), 1)[0].kill();
    },
    'lose the network'(person) {
      person.isOnline = false;
      for (const window of person.windows) window.cutOff();
    },
    'find the network'(person) {
      person.isOnline = true;
      for (const window of person.windows) window.connect();
    },
    'kill the server': server.kill,
    restart: server.restart,
    'back up': () => server.isRunning && server.backUp(),
    // The server forgets what came after the backup, but the kept names stay demanded, so they
    // have to come back from the devices or be in copies.
    async 'go back to the backup'() {
      await server.goBack();
      await meet();
      // It may have been begun after the backup.
      if (!(await owner.ask(path)).ok) await begin();
    },
    async 'take away the access'(person) {
      if (person !== owner && isOwnerReachable()) await changeMember('DELETE', person);
    },
    async 'let in again'(person) {
      if (person !== owner && isOwnerReachable()) await invite(person);
    },
    async 'change the role'(person) {
      const role = chance.pick(['viewer', 'editor']);
      if (person !== owner && isOwnerReachable()) await changeMember('PUT', person, { role });
    },
    async archive() {
      if (!isOwnerReachable()) return;
      await answerTo(owner.ask, `${path}/archive`, post({}));
      await meet();
      await begin();
    },
    // The new person starts with an empty device and no kept names, so nothing of the old account
    // is demanded. The exchange must come before meet, which asks in the name of everyone in the
    // list.
    async 'delete the account'() {
      if (!isOwnerReachable()) return;
      const body = JSON.stringify({ confirmation: 'DELETE' });
      await answerTo(owner.ask, '/api/account', { method: 'DELETE', body });
      for (const window of owner.windows) window.kill();
      people[people.indexOf(owner)] = await newPerson(owner.name);
      // Otherwise going back to the backup could lead to a server that doesn't know the new
      // account.
      await server.backUp();
      await meet();
      await begin();
    },
  };
  const endings = ['archive', 'delete the account'];
  const happenings = Object.keys(acts).filter((name) => !['draw', 'contest', ...endings].includes(name));

  async function step(): Promise<void> {
    const person = chance.pick(people);
    // Someone without a window tries to open one; with one or two, another is tried in 5 of 100
    // steps. If there is still none, the step ends without an act.
    if (!person.windows.length || (person.windows.length < 3 && chance.is(0.05))) {
      // Without the server only what the device keeps can be opened.
      if (server.isRunning && person.isOnline) await openWindow(person).catch(() => {});
      if (!person.windows.length) return;
    }
    const common = chance.is(0.75) ? ['draw', 'draw', 'contest'] : happenings;
    // About 1 step in 100 is an ending, 74 draw or contest, and the rest are happenings.
    const name = chance.pick(chance.is(0.01) ? endings : common);
    // Logged before it is done, so that an act that fails is the last line.
    log.push(`${person.name}: ${name}`);
    const told = await acts[name](person);
    if (typeof told === 'string') log[log.length - 1] += ` ${told}`;
    await new Promise((resolve) => setTimeout(resolve, chance.pick([0, 0, 5, 50])));
  }

  /** Everything around the people works again, and each looks for what is theirs. */
  async function meet(): Promise<void> {
    log.push('meet');
    // The server has to run before the windows connect, and windows settle before they are closed.
    await server.restart();
    for (const person of people) {
      acts['find the network'](person);
      for (const window of person.windows) await settle(person, window);
      for (const window of person.windows.splice(0)) await window.session.close();
      const { projects } = await answerTo(person.ask, '/api/collaboration/projects');
      const listed = new Set(projects.map(({ id }: { id: string }) => id));
      for (const roomId of rooms) {
        const records = () => [...person.device.values()].filter(({ room }) => room.id === roomId);
        // Someone who was removed no longer has the project listed, but their device may still
        // hold edits to it, so either is reason enough to open it.
        if (!listed.has(roomId) && !records().length) continue;
        // The device has edits that the server lacks, or what a window that is gone knew and no other one has compared yet.
        const isMoreLeft = () => records().length > 1 || records().some(hasWork);
        // Opens the project at least once, and up to five times while the device still has
        // something left over.
        for (let tries = 0; !tries || (tries < 5 && isMoreLeft()); tries++) {
          await openWindow(person, roomId).catch(() => {}); // others' archives stay closed
          // The list was emptied above, so this is the window just opened, or nothing if it didn't
          // open.
          const window = person.windows.pop();
          if (!window) break;
          // A window takes a while to take over what others have left, and tells one conflict after another.
          for (const end = Date.now() + 10_000; ; await new Promise((resolve) => setTimeout(resolve, 50))) {
            await settle(person, window);
            if (!isMoreLeft() || window.session.getSnapshot().isLockedOut || Date.now() > end) break;
          }
          await window.session.close();
        }
      }
    }
    // Waits for the last person to be done, as a room may be read through anybody's access.
    for (const person of people) await lookFor(person);
  }

  /** Waits until the window has told all that it knows. */
  async function settle(person: Person, window: Window): Promise<void> {
    for (const end = Date.now() + 30_000; Date.now() < end; ) {
      const { status, isLockedOut, pending } = window.session.getSnapshot();
      // Locked out with edits pending counts as a conflict: they are copied and dropped, and the
      // loop looks again. Once nothing is pending, the branch below copies what the window still
      // shows and ends.
      if (status === 'conflict' || (isLockedOut && pending)) await endConflict(person, window);
      else if (isLockedOut) return saveCopy(person, window);
      else if (status === 'synced') return;
      await new Promise((resolve) => setTimeout(resolve, 20));
    }
    const { status, error, pending, isLockedOut, isWriting } = window.session.getSnapshot();
    throw new Error(
      `${person.name} waits in vain: ${JSON.stringify({ status, error, pending, isLockedOut, isWriting })}`,
    );
  }

  async function lookFor({ name, ask, kept, copied }: Person): Promise<void> {
    const found = new Set(copied);
    for (const { project } of (await answerTo(ask, '/api/projects')).projects)
      for (const layer of namesIn(project)) found.add(layer);
    // Any of the people may read the project, as the one who drew may have lost access to it.
    // Refusals are expected here and skipped.
    for (const roomId of rooms)
      for (const reader of people) {
        const answer = await reader.ask(`/api/collaboration/projects/${roomId}`);
        if (answer.ok) for (const layer of namesIn((await answer.json()).room.project)) found.add(layer);
      }
    expect(
      [...kept].filter((layer) => !found.has(layer)),
      `what ${name} can’t find`,
    ).toEqual([]);
  }

  try {
    await begin();
    for (let k = 1; k <= steps; k++) {
      await step();
      // With 150 steps they meet after the 100th and the 150th, so a walk always ends with a
      // check.
      if (k % 100 === 0 || k === steps) await meet();
      // Counts contests and failed draws too, so it acts early rather than late. With one project
      // the 121st moves on to a second, and the limit becomes 240. If the owner can't be reached,
      // the next step tries again.
      if (made > mostLayers * rooms.length) await acts.archive(owner);
    }
  } catch (failure) {
    throw walkFailure(seed, log, failure);
  }
  // Covers only the people there at the end; names kept by deleted accounts are not in the sum.
  const all = people.reduce((sum, { kept }) => sum + kept.size, 0);
  const copied = people.reduce((sum, person) => sum + person.copied.size, 0);
  console.log(`WALK_SEED=${seed}: ${steps} steps, ${rooms.length} projects, ${all} layers, ${copied} in copies`);
});
