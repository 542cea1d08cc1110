import { join } from 'node:path';
import SqliteDatabase from 'better-sqlite3';
import { closeToOthers } from './closeToOthers';
import { type Database, openDatabase } from './openDatabase';
import type { SpaceReserve } from './spaceReserve';

export interface ServerData {
  database: Database;
  close(): void;
}

/** Opens the data for the one server that may work with them, also on a full disk: opening takes a little space. */
export function openServerData(dataFolder: string, reserve: SpaceReserve): ServerData {
  closeToOthers(dataFolder);
  const release = claimFolder(
    dataFolder,
    `The studio is open already with the data in ${dataFolder}. FRESTOVANE_DATA names another folder.`,
  );
  try {
    const database = reserve.support(() => openDatabase(dataFolder));
    return {
      database,
      close() {
        database.close();
        release();
      },
    };
  } catch (failure) {
    release();
    throw failure;
  }
}

/**
 * Keeps other servers away. Each has the open shared projects in memory, and none would see what another one writes.
 * A lock of the system holds the claim, so that it ends with the process, however that ends. `refusal` says that a server is there.
 */
export function claimFolder(dataFolder: string, refusal: string): () => void {
  const lock = new SqliteDatabase(join(dataFolder, 'server-lock'), { timeout: longestFarewellMs });
  try {
    lock.exec('PRAGMA journal_mode = MEMORY; BEGIN EXCLUSIVE'); // so nothing is written, which a full disk would refuse
  } catch (failure) {
    lock.close();
    if (Object(failure).code !== 'SQLITE_BUSY') throw failure;
    throw new Error(refusal);
  }
  return () => lock.close();
}

/** An earlier server may still be ending. */
const longestFarewellMs = 2000;
