import type { DBSchema, IDBPDatabase } from 'idb';
import { connectDatabase } from '#platform';
import type { LocalProjectRecord } from './LocalProjectRecord';

export interface ProjectSchema extends DBSchema {
  projects: { key: string; value: LocalProjectRecord };
}

export type ProjectDatabase = IDBPDatabase<ProjectSchema>;

export const connectProjectDatabase = (name: string) =>
  connectDatabase<ProjectSchema>(name, 1, (database) => {
    database.createObjectStore('projects', { keyPath: 'key' });
  });
