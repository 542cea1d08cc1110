import type { CollaborationSession } from '#collaboration/session';

/** Waits until the server has all that was done in a shared project. Fails when that can't be now. */
export async function waitForSharedEdits(session: CollaborationSession): Promise<void> {
  let endWaiting = () => {};
  const sending = new Promise<void>((resolve, reject) => {
    const look = () => {
      const { pending, status, error, isWithoutRoom } = session.getSnapshot();
      if (!pending) resolve();
      else if (status === 'conflict' || isWithoutRoom) reject(new Error(error));
      else if (status === 'offline')
        reject(new Error('Не удалось подключиться к серверу. Черновик сохранён на устройстве.'));
    };
    endWaiting = session.subscribe(look);
    look();
  });
  await sending.finally(endWaiting);
}
