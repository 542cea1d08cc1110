/*
 * Ties the platform's general database connection to one store of project records, and names that
 * store and the words for failed or interrupted saving.
 */
import type { DBSchema, IDBPDatabase } from 'idb';
import { connectDatabase, type StoreFailureTexts } from '#platform';
import type { LocalProjectRecord } from './LocalProjectRecord';

export interface ProjectSchema extends DBSchema {
  projects: { key: string; value: LocalProjectRecord };
}

export type ProjectDatabase = IDBPDatabase<ProjectSchema>;

export const connectProjectDatabase = (name: string) =>
  connectDatabase<ProjectSchema>(name, 1, (database) => {
    // Each record carries its own key in its key field, so put takes no separate one.
    database.createObjectStore('projects', { keyPath: 'key' });
  });

export const projectStores: ['projects'] = ['projects'];

export const savingFailures: StoreFailureTexts = {
  failed: 'Не удалось сохранить проект на устройстве.',
  interrupted: 'Сохранение на устройстве прервано.',
};
