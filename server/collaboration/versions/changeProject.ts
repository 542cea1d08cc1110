import { randomUUID } from 'node:crypto';
import type { AnimationProject } from '#animation/document';
import { isDeepEqual } from '#basics';
import { type CollaborationOperation, diffProjects, validateOperation } from '#collaboration/document';
import type { RoomSockets } from '../live/roomSockets';
import { checkedProject } from '../projects/checkedProject';
import type { SharedProject, SharedProjects } from '../projects/sharedProjects';
import type { KeepReplaced } from './keepReplaced';

/** Who changes a whole project, and what the history calls it. */
interface Change {
  roomId: string;
  userId: string;
  label: string;
  /** The name of the checkpoint that has the project as it was. */
  keptAs: string;
  /** That is also there when one step takes the change back. */
  isAlwaysKept?: boolean;
}

/** Nothing when whoever asked can take the change back like a step of their own. */
type Outcome = { isStep: false } | undefined;

export type ChangeProject = (change: Change, next: (project: AnimationProject) => AnimationProject) => Promise<Outcome>;

/**
 * Changes a shared project here on the server, on top of whatever others have made of it by then. Everybody gets that as an operation like any other,
 * unless it is more than one can carry.
 */
export const createChangeProject =
  (projects: SharedProjects, sockets: RoomSockets, keepReplaced: KeepReplaced): ChangeProject =>
  async ({ roomId, userId, label, keptAs, isAlwaysKept = false }, next) => {
    const workOut = () => {
      const before = projects.read(roomId);
      const after = checkedProject(next(before.project), before.project);
      return { after, isSame: isDeepEqual(before.project, after), operation: operationBetween(before, after, label) };
    };
    let change = workOut();
    if (change.isSame) return;
    if (isAlwaysKept || !change.operation) {
      const keep = await keepReplaced(roomId, userId, keptAs);
      change = workOut(); // others may have gone on meanwhile
      if (change.isSame) return;
      keep();
    }
    const { after, operation } = change;
    if (operation) {
      sockets.tellOperation(roomId, projects.apply(roomId, userId, operation), userId);
      return;
    }
    projects.replace(roomId, userId, label, after);
    sockets.startAnew(roomId);
    return { isStep: false };
  };

/** Nothing when the projects differ by more than one operation can carry. */
function operationBetween(
  { project, revision }: SharedProject,
  after: AnimationProject,
  label: string,
): CollaborationOperation | undefined {
  try {
    const changes = diffProjects(project, after);
    return validateOperation({ id: randomUUID(), baseRevision: revision, changes, label });
  } catch {
    return undefined;
  }
}
