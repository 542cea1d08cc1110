import { askServer } from './askServer';
import { isUnknownRequest } from './isUnknownRequest';
import { serverConnection } from './serverOrigin';

/** The fields for a request, if the server takes more than every server knows, and else none: others may refuse them. It says so beside its revision. */
export async function extraFields<Fields extends object>(fields: Fields): Promise<Partial<Fields>> {
  const connection = serverConnection();
  if (connection.takesMore === undefined) {
    try {
      connection.takesMore = (await askServer('GET /api/sync', { cache: 'no-store' }))?.takesMore === true;
    } catch (failure) {
      if (isUnknownRequest(failure)) connection.takesMore = false;
    }
  }
  return connection.takesMore ? fields : {};
}
