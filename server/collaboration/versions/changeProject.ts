import { randomUUID } from 'node:crypto';
import type { AnimationProject } from '#animation/document';
import { isDeepEqual } from '#basics';
import { type CollaborationOperation, diffProjects, validateOperation } from '#collaboration/document';
import { Refusal } from '../../answers/Refusal';
import type { RoomSockets } from '../live/roomSockets';
import { checkedProject } from '../projects/checkedProject';
import type { SharedProject, SharedProjects } from '../projects/sharedProjects';

/** Who changes a whole project, on which revision, and what the history calls it. */
interface Change {
  roomId: string;
  userId: string;
  expectedRevision: number;
  label: string;
}

export type ChangeProject = (change: Change, next: (project: AnimationProject) => AnimationProject) => void;

/** Changes a shared project here on the server. Everybody gets that as an operation like any other. */
export const createChangeProject =
  (projects: SharedProjects, sockets: RoomSockets): ChangeProject =>
  ({ roomId, userId, expectedRevision, label }, next) => {
    const before = projects.read(roomId);
    if (before.revision !== expectedRevision)
      throw new Refusal(409, 'Проект изменился после предпросмотра. Откройте предпросмотр ещё раз.');
    const after = checkedProject(next(before.project), before.project);
    if (isDeepEqual(before.project, after)) return;
    const operation = operationBetween(before, after, label);
    if (operation) sockets.tellOperation(roomId, projects.apply(roomId, userId, operation));
    else {
      projects.replace(roomId, userId, label, after);
      sockets.startAnew(roomId);
    }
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
