import { statfsSync } from 'node:fs';
import { dirname } from 'node:path';
import type { Database } from './openDatabase';

/** Bytes that the data can still take: what the disk has left, and what deleted things have left in the file. */
export function freeSpace(database: Database): number {
  return diskSpace(database) + pagesOf(database, 'freelist_count');
}

/** Bytes that the disk has left. Whatever is written needs some of them for a while, also where it finds a place in the file. */
export function diskSpace(database: Database): number {
  const { bavail, bsize } = statfsSync(dirname(database.name));
  return bavail * bsize;
}

/** Bytes that the data take in their file. */
export function usedSpace(database: Database): number {
  return pagesOf(database, 'page_count') - pagesOf(database, 'freelist_count');
}

function pagesOf(database: Database, count: 'page_count' | 'freelist_count'): number {
  const read = (name: string) => Number(database.pragma(name, { simple: true }));
  return read(count) * read('page_size');
}
