import type { Route, SocketRoute } from '../answers/Route';
import { emptyJournal } from './emptyJournal';
import type { Database } from './openDatabase';
import type { SpaceReserve } from './spaceReserve';

/** Lets people make room on a full disk. Even a deletion has to write a little first, for which the reserve is given up. */
export function deletableWhenFull<Line extends Route | SocketRoute>(
  routes: Line[],
  database: Database,
  reserve: SpaceReserve,
): Line[] {
  reserve.fill();
  return routes.map((route) => {
    if ('connect' in route || route.method !== 'DELETE') return route;
    return {
      ...route,
      async answer(request: Parameters<Route['answer']>[0]) {
        try {
          return await route.answer(request);
        } catch (failure) {
          if (Object(failure).code !== 'SQLITE_FULL') throw failure;
          reserve.giveUp();
          const answer = await route.answer(request);
          emptyJournal(database);
          reserve.fill();
          return answer;
        }
      },
    };
  });
}
