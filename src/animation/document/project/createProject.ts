import { generateId } from '#basics';
import type { AnimationProject } from './AnimationProject';

/** A new empty project of 512 × 512 at 60 fps, as a sticker wants it. */
export function createProject(title = 'Untitled animation'): AnimationProject {
  const now = new Date().toISOString();
  return {
    schemaVersion: 1,
    id: generateId(),
    title,
    width: 512,
    height: 512,
    fps: 60,
    duration: 3,
    background: '#f5f7ff',
    layers: [],
    createdAt: now,
    updatedAt: now,
  };
}
