import { statusOf } from '../host/errorWithStatus';
import { serverAbilities } from './serverAbilities';
import { serverConnection } from './serverOrigin';

/** The server's answer where a work names pictures by hashes that the version before it doesn't have. */
export interface LackingPictures {
  lacking: string[];
}

/**
 * Sends a work that was made from the server's version `base`. Instead of the pictures of that version their hashes go along, and only those that the
 * server says it lacks are sent: new ones, and what it lost with a backup. Servers that haven't said that they take this (`serverAbilities`) get the whole work.
 */
export async function sendWithReferences<Answer extends object>(
  base: number | undefined,
  sendWhole: () => Promise<Answer | LackingPictures>,
  sendWithout: (lacking: readonly string[]) => Promise<Answer | LackingPictures>,
): Promise<Answer | LackingPictures> {
  const connection = serverConnection();
  try {
    if (!connection.abilities?.takesLess || !base) return await sendWhole();
    const answer = await sendWithout([]);
    if (!('lacking' in answer)) return answer;
    const secondAnswer = await sendWithout(answer.lacking);
    return 'lacking' in secondAnswer ? await sendWhole() : secondAnswer;
  } catch (failure) {
    if (statusOf(failure) !== 400 || !connection.abilities?.takesLess) throw failure;
    // It may be an older server by now, which wants everything unpacked. The same one refuses the whole work, too.
    delete connection.abilities;
    const { takesLess } = await serverAbilities().catch(() => Promise.reject(failure));
    if (takesLess) throw failure;
    return sendWhole();
  }
}
