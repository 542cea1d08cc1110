import { statusOf } from '../host/errorWithStatus';
import { askServer } from './askServer';
import { isUnknownRequest } from './isUnknownRequest';
import { type ServerAbilities, serverConnection } from './serverOrigin';

/** What the server takes that not every server knows. It says so beside its revision, and is asked only once. */
export async function serverAbilities(): Promise<ServerAbilities> {
  const connection = serverConnection();
  if (connection.abilities) return connection.abilities;
  try {
    const { takesMore, takesLess } = await askServer('GET /api/sync', { cache: 'no-store' });
    connection.abilities = { takesMore, takesLess };
  } catch (failure) {
    if (!isUnknownRequest(failure)) throw failure;
    // A page in place of an answer may also come from something that soon lets the studio through.
    if (statusOf(failure) === undefined) return {};
    connection.abilities = {};
  }
  return connection.abilities;
}
