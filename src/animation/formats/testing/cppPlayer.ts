import { execFileSync, spawnSync } from 'node:child_process';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

/** The C++ player that Telegram's apps build on. */
export interface CppPlayer {
  /** The pixels of these frames, four bytes each: blue, green and red, multiplied by the opacity that follows them. */
  frames(animation: string, frames: number[]): Uint8Array[];
  remove(): void;
}

/** Builds the player's program in a folder of its own; nothing where the compiler or the library is missing. */
export function buildCppPlayer(): CppPlayer | undefined {
  const folder = mkdtempSync(join(tmpdir(), 'frestovane-player-'));
  const program = join(folder, 'playFrames');
  const source = fileURLToPath(new URL('playFrames.cpp', import.meta.url));
  const remove = () => rmSync(folder, { recursive: true });
  if (spawnSync('g++', ['-std=c++17', source, '-o', program, '-lrlottie']).status !== 0) {
    remove();
    return undefined;
  }
  return {
    remove,
    frames(animation, frames) {
      const file = join(folder, `${performance.now()}.json`); // the player keeps what it read from a file's name
      writeFileSync(file, animation);
      const pixels = execFileSync(program, [file, ...frames.map(String)], { maxBuffer: 2 ** 30, stdio: 'pipe' });
      const size = pixels.length / frames.length;
      return frames.map((_, index) => pixels.subarray(index * size, (index + 1) * size));
    },
  };
}
