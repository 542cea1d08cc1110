import { getHeapStatistics } from 'node:v8';

/**
 * A limit for what lies in memory, less where Node has little: by itself it takes half of the machine's, and the limits are made for two gigabytes
 * of it.
 */
export const withinHeap = (most: number) =>
  Math.round(most * Math.min(1, getHeapStatistics().heap_size_limit / 2 ** 31));
