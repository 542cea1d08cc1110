import { rememberContent } from '#animation/document';
import { isDeviceFull, withRoomOfOthers } from '#platform';
import type { LackingProject } from '../../device/mergeRemoteProjects';
import type { AccountContext } from '../AccountContext';
import type { Studio } from '../Studio';
import type { StudioState } from '../StudioState';
import { cloudShelf } from './cloudShelf';

export type CloudDownloads = ReturnType<typeof createCloudDownloads>;

/** So many cards show at once at most. They belong to the newest projects, which come first. */
const cardsInView = 24;

/** Of all others so many show together: each time the whole list is drawn anew. */
const cardsTogether = 20;

/** Brings an account's projects from the cloud to this device one by one. Those that people see first show as soon as they are there. */
export function createCloudDownloads(studio: Studio, context: AccountContext) {
  const { device } = studio.services;
  let lacking: readonly LackingProject[] = [];
  let hadRoom = true;
  /** Bytes of the smallest project that didn't fit on this device. Larger ones aren't asked for until there may be room again. */
  let tooLarge = Number.POSITIVE_INFINITY;
  const failures = new Map<string, { count: number; turnsToRest: number }>();
  let lastTurn: Promise<void> = Promise.resolve();
  let turns = 0;

  const fits = ({ byteLength }: LackingProject) => byteLength < tooLarge;

  /**
   * One that fails each time is asked for more seldom: it may break off at its end, and cost all of its way again. But this device may lack newer work
   * meanwhile.
   */
  function rests({ id }: LackingProject): boolean {
    const failed = failures.get(id);
    return failed !== undefined && failed.turnsToRest-- > 0;
  }

  function noteFailure({ id }: LackingProject): void {
    const count = (failures.get(id)?.count ?? 0) + 1;
    failures.set(id, { count, turnsToRest: Math.min(2 ** (count - 1) - 1, 15) });
  }

  function progress(): Pick<StudioState, 'awaitedProjects' | 'isDeviceFull'> {
    const awaitedProjects = hadRoom ? lacking.filter(fits).length : 0;
    return { awaitedProjects, isDeviceFull: !hadRoom || awaitedProjects < lacking.length };
  }

  async function takeAll(userId: string, isCurrent: () => boolean): Promise<void> {
    if (!lacking.some(fits) || !hadRoom) return;
    do hadRoom = await device.fillSpaceReserve();
    while (!hadRoom && (await studio.library.makeRoom(context.scope)));
    if (!hadRoom) {
      if (isCurrent()) studio.store.setState(progress());
      return;
    }
    let failure: unknown;
    /** How many have arrived that aren't in the list yet. */
    let unlisted = 0;
    const listArrived = async () => {
      if (unlisted) await studio.account.loadLocalProjects(context);
      unlisted = 0;
    };
    for (const [place, project] of lacking.entries()) {
      if (!isCurrent()) return listArrived();
      if (!fits(project) || rests(project)) continue;
      // What is on its way when something is opened arrives all the same, unless it is that very project.
      const mayKeep = () =>
        studio.account.isAccountCurrent(context) && studio.state.openWork?.project.id !== project.id;
      try {
        const shelf = cloudShelf(studio.services, userId);
        await withRoomOfOthers(context.scope, () => device.takeProject(context.scope, project, shelf, mayKeep));
        if (!mayKeep()) return listArrived();
        failures.delete(project.id);
        lacking = lacking.filter(({ id, version }) => id !== project.id || version > project.version);
        studio.store.setState({ isCloudSilent: false });
        // Its card has its picture from the first frame on.
        const arrived = place < cardsInView && (await device.readLocalProject(project.id, context.scope));
        if (arrived) rememberContent(arrived.project);
        unlisted += 1;
        if (place < cardsInView || unlisted === cardsTogether || !progress().awaitedProjects) await listArrived();
      } catch (reason) {
        if (isDeviceFull(reason)) tooLarge = project.byteLength;
        else {
          noteFailure(project);
          failure = reason;
        }
      }
      if (studio.account.isAccountCurrent(context)) studio.store.setState(progress());
    }
    await listArrived();
    if (failure) throw failure;
  }

  return {
    progress,
    /** What is to come, in place of what was before; `hasRoom` is false when the device couldn't even keep what it got with the list. */
    plan(projects: readonly LackingProject[], hasRoom = true): void {
      lacking = projects;
      hadRoom = hasRoom;
    },
    /** Goes on until all is here or `isCurrent` no longer holds. What fails keeps nothing else from coming, and waits for the next time. */
    async goOn(userId: string, isCurrent: () => boolean): Promise<void> {
      if (!isCurrent()) return;
      const number = ++turns;
      // Of all that were asked for during a long one, the last is enough.
      const turn = lastTurn.then(() => (number === turns ? takeAll(userId, isCurrent) : undefined));
      lastTurn = turn.catch(() => {}); // whoever waits for it hears of its failure
      return turn;
    },
    /** The version of a project that was found missing here; 0 when none was. */
    lackedVersion: (id: string): number => lacking.find((project) => project.id === id)?.version ?? 0,
    /** The version of a project that this device has no room for. */
    withoutRoom: (id: string): LackingProject | undefined =>
      lacking.find((project) => project.id === id && !(hadRoom && fits(project))),
    /** The device may have room again. */
    tryAll(): void {
      tooLarge = Number.POSITIVE_INFINITY;
      hadRoom = true;
    },
  };
}
