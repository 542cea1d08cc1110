import { existsSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Route, SocketRoute } from '../answers/Route';
import type { Database } from './openDatabase';

/**
 * Lets people make room on a full disk. Even a deletion has to write a little first, so a file keeps some space for that
 * and is given up when the disk is full.
 */
export function deletableWhenFull<Line extends Route | SocketRoute>(
  routes: Line[],
  database: Database,
  dataFolder: string,
): Line[] {
  const reserve = join(dataFolder, 'reserve');
  fillReserve(reserve);
  return routes.map((route) => {
    if ('connect' in route || route.method !== 'DELETE') return route;
    return {
      ...route,
      async answer(request: Parameters<Route['answer']>[0]) {
        try {
          return await route.answer(request);
        } catch (failure) {
          if (Object(failure).code !== 'SQLITE_FULL') throw failure;
          rmSync(reserve, { force: true });
          const answer = await route.answer(request);
          database.pragma('wal_checkpoint(TRUNCATE)');
          fillReserve(reserve);
          return answer;
        }
      },
    };
  });
}

function fillReserve(path: string): void {
  if (existsSync(path)) return;
  try {
    writeFileSync(path, Buffer.alloc(reserveSize, 1));
  } catch {
    // There is no room yet; half a reserve would only take more of it.
    rmSync(path, { force: true });
  }
}

/** Bytes. The database's journal, which must fit in as well, seldom grows beyond half of it. */
const reserveSize = 8 * 1024 * 1024;
