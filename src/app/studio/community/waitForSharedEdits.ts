import type { CollaborationSession } from '#collaboration/session';

/** Waits until the server has all of a shared project. Fails when that can't be now. */
export async function sendSharedEdits(session: CollaborationSession): Promise<void> {
  await session.flush();
  let endWaiting = () => {};
  const sending = new Promise<void>((resolve, reject) => {
    const look = () => {
      const { pending, status } = session.getSnapshot();
      if (!pending) resolve();
      else if (status === 'offline' || status === 'conflict')
        reject(new Error('Не удалось подключиться к серверу. Черновик сохранён на устройстве.'));
    };
    endWaiting = session.subscribe(look);
    look();
  });
  await sending.finally(endWaiting);
}
