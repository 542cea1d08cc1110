import type { ServerProject } from '#cloud';
import {
  conflictText,
  failureMessage,
  fire,
  isCloudFull,
  isTooLargeForCloud,
  isTooLargeForProxy,
  statusOf,
  statusWithoutCloud,
} from '#platform';
import type { LocalProjectRecord } from '../../device/LocalProjectRecord';
import { lostVersionsOf, stateOf } from '../../device/projectRecordRules';
import type { Studio } from '../Studio';
import { cloudShelf } from './cloudShelf';
import { endConflict, goneNotice, showConflict } from './showConflict';
import type { CloudItem } from './UploadQueue';

/** Sends a project's changes to the server, which must confirm exactly the next version. */
export async function uploadProject(studio: Studio, item: CloudItem): Promise<void> {
  const { id, context } = item;
  const { events } = studio.services.surroundings;
  const showStatus = (saveStatus: string) => {
    const { openWork } = studio.state;
    if (openWork?.project.id === id && openWork.context.scope === context.scope) studio.store.setState({ saveStatus });
  };
  try {
    if (!(await sendProject(studio, item, () => showStatus('Синхронизация…')))) return;
    showStatus('Сохранено в аккаунте');
    fire(events, 'brindlarc-project-uploaded', { projectId: id });
  } catch (failure) {
    const { isGone } = Object(failure);
    showStatus(studio.state.conflictIds.has(id) ? conflictText(isGone) : statusWithoutCloud(failure));
    fire(events, 'frestovane-upload-failed', { projectId: id, failure });
    throw failure;
  }
}

/** True once the server has all that the device holds. */
async function sendProject(studio: Studio, item: CloudItem, showBeginning: () => void): Promise<boolean> {
  const { id, context, userId, isLive, refusedStates } = item;
  const { device, server } = studio.services;
  const record = await device.readLocalProject(id, context.scope);
  if (!record || !isLive()) return false;
  if (!record.dirty) return true;
  if (record.conflict) {
    showConflict(studio, context, id, record.isGone);
    const { isGone } = record;
    throw Object.assign(new Error(isGone ? goneNotice : conflictFault), { isConflict: true, isGone });
  }
  const state = `${id}:${stateOf(record)}`;
  if (refusedStates.has(state)) throw refusedStates.get(state);
  showBeginning();
  let answer: unknown;
  try {
    const { project, baseVersion, baseChecksum } = record;
    answer = await server.uploadCloudProject(project, baseVersion, userId, baseChecksum, lostVersionsOf(record));
  } catch (failure) {
    if (statusOf(failure) === 409 && (await catchUp(studio, item, record)))
      return sendProject(studio, item, showBeginning);
    if ((isCloudFull(failure) || isTooLargeForProxy(failure)) && !refusedStates.has(context.scope)) {
      refusedStates.set(context.scope, failure);
      studio.pages.notify(failureMessage(failure));
    }
    if (isTooLargeForCloud(failure)) {
      refusedStates.set(state, failure);
      studio.pages.notify(
        `Проект «${record.project.title}» слишком большой для облака и остаётся только на этом устройстве. Удалите лишние слои.`,
      );
    }
    throw failure;
  }
  refusedStates.delete(context.scope);
  const version = (record.baseVersion ?? 0) + 1;
  if (!confirms(answer, id, version)) throw new Error('Не удалось сохранить проект.');
  studio.library.noteOwnChange(context, answer);
  // Noted even if the account changed meanwhile: the next sync would take the confirmed version for somebody else's.
  await device.acknowledgeLocalProject(record.project, context.scope, version, answer.project.checksum);
  endConflict(studio, context, id);
  return true;
}

const conflictFault =
  'В облаке есть другая версия проекта. Локальные изменения сохранены; создайте копию проекта для отдельной синхронизации.';

/**
 * Finds out which version the server has in place of the one that `refused` is based on: often an upload from here whose answer got lost.
 * True when the device knows more than before.
 */
async function catchUp(
  { services }: Studio,
  { id, context: { scope }, userId, isLive }: CloudItem,
  refused: LocalProjectRecord,
): Promise<boolean> {
  const { device } = services;
  const hasChanged = async () => {
    const record = await device.readLocalProject(id, scope);
    const isSameBase = record?.baseVersion === refused.baseVersion && record?.baseChecksum === refused.baseChecksum;
    return !record?.dirty || record.conflict === true || !isSameBase;
  };
  // Another window may have sent the project and heard of it by now.
  if (await hasChanged()) return true;
  await device.compareProjects(scope, cloudShelf(services, userId), isLive, id);
  return hasChanged();
}

function confirms(
  answer: unknown,
  id: string,
  version: number,
): answer is { project: Pick<ServerProject, 'checksum'> } {
  const { project } = (answer ?? {}) as { project?: { id?: unknown; version?: unknown } };
  return project?.id === id && project.version === version;
}
