import type { Studio } from '../Studio';
import type { CloudItem } from './CloudItem';

/** Sends a project's changes to the server, which must confirm exactly the next version. */
export async function uploadProject(studio: Studio, { id, context, userId, isLive }: CloudItem): Promise<void> {
  const { device, server } = studio.services;
  const showStatus = (saveStatus: string) => {
    const { openWork } = studio.state;
    if (openWork?.project.id === id && openWork.context.scope === context.scope) studio.store.setState({ saveStatus });
  };
  try {
    const record = await device.readLocalProject(id, context.scope);
    if (!record?.dirty || !isLive()) return;
    if (record.conflict)
      throw new Error(
        'В облаке есть другая версия проекта. Локальные изменения сохранены; создайте копию проекта для отдельной синхронизации.',
      );
    showStatus('Синхронизация…');
    const answer = await server.uploadCloudProject(record.project, record.baseVersion, userId);
    const version = (record.baseVersion ?? 0) + 1;
    if (!confirms(answer, id, version)) throw new Error('Не удалось сохранить проект.');
    studio.library.noteOwnChange(context, answer);
    // Noted even if the account changed meanwhile: the next sync would take the confirmed version for somebody else's.
    await device.acknowledgeLocalProject(record.project, context.scope, version);
    if (studio.account.isAccountCurrent(context)) endConflict(studio, id);
    showStatus('Сохранено в аккаунте');
  } catch (failure) {
    showStatus('На устройстве · облако недоступно');
    throw failure;
  }
}

function confirms(answer: unknown, id: string, version: number): boolean {
  const { project } = (answer ?? {}) as { project?: { id?: unknown; version?: unknown } };
  return project?.id === id && project.version === version;
}

function endConflict({ state, store }: Studio, id: string): void {
  if (!state.conflictIds.has(id)) return;
  store.setState({ conflictIds: new Set([...state.conflictIds].filter((conflictId) => conflictId !== id)) });
}
