import type { RoomRole } from '#collaboration/session';
import type { User } from '../../accounts/User';
import { type Asked, forUsers, type Parameters, type Route, type Schemas } from '../../answers/Route';
import type { Memberships } from './memberships';

type RoomLine = `${'GET' | 'PUT' | 'POST' | 'DELETE'} /${string}` | 'GET';

/** Makes a line of the table of requests about one shared project. The path goes on behind the project's own. */
export type ForMembers = <Line extends RoomLine, Query, Body>(
  least: RoomRole,
  request: Line,
  schemas: Schemas<Query, Body>,
  answer: (asked: Asked<Query, Body> & Parameters<Line> & { user: User; roomId: string; role: RoomRole }) => unknown,
) => Route;

/** Requests that need a role in the project, which is looked up each time. */
export const createForMembers =
  (memberships: Memberships): ForMembers =>
  (least, request, schemas, answer) => {
    const [method, path = ''] = request.split(' ') as ['GET', string?]; // or another method, as the line's type says
    return forUsers(`${method} /api/collaboration/projects/:roomId${path}`, schemas, (asked) => {
      const named = asked as typeof asked & Parameters<typeof request> & { roomId: string }; // by the path above
      return answer({ ...named, role: memberships.check(named.roomId, named.user.id, least) });
    });
  };
