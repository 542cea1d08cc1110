import type { AnimationProject } from '#animation/document';
import { statusOf } from '#platform';
import type { ActionsOn } from './CollaborationPanelAction';
import type { PanelParts, PanelServices, PanelSession } from './PanelServices';

/** What becomes of the whole project. */
export function projectActions({ session, services, ask }: PanelParts): ActionsOn<'project' | 'session'> {
  /** The last edit must not be overtaken by the end of the access that it needs. */
  async function end(request: 'POST /leave' | 'POST /archive' | 'DELETE /archive') {
    await session.flush();
    checkNothingPending(session);
    await ask(request, { body: {} });
    services.onClose();
  }
  /** For good: only what the owner has archived can be deleted. */
  async function deleteArchived() {
    await end('DELETE /archive');
    await session.forget();
  }
  async function leave() {
    const { isLockedOut } = session.getSnapshot();
    await end('POST /leave').catch((failure) => {
      // Whoever isn't let in any more only has to be rid of what this device keeps.
      if (!isLockedOut || statusOf(failure) !== 403) throw failure;
      services.onClose();
    });
    await session.forget();
  }
  return {
    'project.localCopy': () => services.onLocalCopy(projectToKeep(session)),
    'project.duplicate': () => services.onDuplicate(session.getSnapshot().project),
    'project.leave': leave,
    'project.archive': () => end('POST /archive'),
    'project.delete': deleteArchived,
    'session.retry': () => session.retryConnection(),
  };
}

/** With the edits that didn't fit, if there are any. */
export function projectToKeep({ getSnapshot }: PanelSession): AnimationProject {
  const { recovery, project } = getSnapshot();
  return recovery ?? project;
}

/** The server can only work from what it has. */
export function checkNothingPending({ getSnapshot }: PanelSession): void {
  if (getSnapshot().pending) throw new Error('Дождитесь подтверждения локальных изменений.');
}

/** Where the server has changed the project by more than one step can carry, undo doesn't lead back. */
export function tellOfWayBack({ notify }: PanelServices, outcome: { isStep: false } | undefined): void {
  if (outcome?.isStep === false) notify('Отменить это нельзя. Прежний проект — в контрольных версиях.');
}
