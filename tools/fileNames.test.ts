/*
 * Fails when two paths are equal in lower case but not as written, so `Screen.ts` beside
 * `screen.tsx` is reported.
 */
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { projectFolder } from './packages.js';

test('no names in a folder differ by capitals alone, which neither Windows nor a Mac tells apart', () => {
  const paths = ['bench', 'public', 'server', 'src', 'tests', 'tools'].flatMap((folder) =>
    readdirSync(join(projectFolder, folder), { recursive: true, encoding: 'utf8' }).map((path) =>
      // Imports leave these endings out.
      join(folder, path.replace(/\.tsx?$/, '')),
    ),
  );
  // Of paths that share a key the last one stays, and a path spelt otherwise no longer finds
  // itself.
  const spellings = new Map(paths.map((path) => [path.toLowerCase(), path]));
  expect(paths.filter((path) => spellings.get(path.toLowerCase()) !== path)).toEqual([]);
});
