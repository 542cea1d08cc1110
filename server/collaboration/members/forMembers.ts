import type { RoomRole } from '#collaboration/session';
import type { User } from '../../accounts/User';
import {
  type Asked,
  forUsers,
  type Parameters,
  type RequestLine,
  type Route,
  type Schemas,
  type TermsOf,
} from '../../answers/Route';
import type { Memberships } from './memberships';

type RoomLine = `${'GET' | 'PUT' | 'POST' | 'DELETE'} /${string}` | 'GET';

type WholeLine<Line extends RoomLine> = Line extends `${infer Method} ${infer Path}`
  ? RequestLine & `${Method} /api/collaboration/projects/:roomId${Path}`
  : RequestLine & `${Line} /api/collaboration/projects/:roomId`;

/** Makes a line of the table of requests about one shared project. The path goes on behind the project's own. */
export type ForMembers = <Line extends RoomLine, Query, Body, SentQuery, SentBody, Answer>(
  least: RoomRole,
  request: Line,
  schemas: Schemas<Query, Body, SentQuery, SentBody>,
  answer: (asked: Asked<Query, Body> & Parameters<Line> & { user: User; roomId: string; role: RoomRole }) => Answer,
) => Route<TermsOf<WholeLine<Line>, SentQuery, SentBody, Answer>>;

/** Requests that need a role in the project, which is looked up each time. */
export const createForMembers =
  (memberships: Memberships): ForMembers =>
  (least, request, schemas, answer) => {
    const [method, path = ''] = request.split(' ');
    const line = `${method} /api/collaboration/projects/:roomId${path}` as WholeLine<typeof request>;
    return forUsers(line, schemas, (asked) => {
      const named = asked as typeof asked & Parameters<typeof request> & { roomId: string }; // by the path above
      return answer({ ...named, role: memberships.check(named.roomId, named.user.id, least) });
    });
  };
