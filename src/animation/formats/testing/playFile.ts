import { execFileSync, spawnSync } from 'node:child_process';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { BrowserCommand } from 'vitest/node';

/** What ffmpeg makes of a GIF or a video. */
export interface PlayedFile {
  codec: string;
  width: number;
  height: number;
  frameCount: number;
  /** Seconds. */
  duration: number;
  /** The wanted frames as Base64: red, green and blue of each pixel. */
  pictures: string[];
}

declare module 'vitest/browser' {
  interface BrowserCommands {
    /** Plays a file, given as Base64. Null where ffmpeg is missing. */
    playFile(file: string, frames: number[]): Promise<PlayedFile | null>;
  }
}

export const playFile: BrowserCommand<[file: string, frames: number[]]> = (_, file, frames): PlayedFile | null => {
  if (spawnSync('ffprobe', ['-version']).status !== 0) return null;
  const folder = mkdtempSync(join(tmpdir(), 'frestovane-file-'));
  const path = join(folder, 'file');
  writeFileSync(path, file, 'base64');
  try {
    const entries = 'stream=codec_name,width,height,nb_read_frames:format=duration';
    const { streams, format } = JSON.parse(
      execFileSync('ffprobe', ['-v', 'error', '-count_frames', '-show_entries', entries, '-of', 'json', path], {
        encoding: 'utf8',
      }),
    );
    const { codec_name: codec, width, height, nb_read_frames } = streams[0];
    const chosen = `select=${frames.map((frame) => `eq(n\\,${frame})`).join('+')}`;
    // Left to itself, ffmpeg darkens all colours a little.
    const exactly = 'scale=flags=accurate_rnd+full_chroma_int';
    const output = ['-vsync', '0', '-pix_fmt', 'rgb24', '-f', 'rawvideo', '-'];
    const pixels = execFileSync('ffmpeg', ['-v', 'error', '-i', path, '-vf', `${chosen},${exactly}`, ...output], {
      maxBuffer: 2 ** 30,
    });
    const size = width * height * 3;
    const pictures = frames.map((_, k) => pixels.subarray(k * size, (k + 1) * size).toString('base64'));
    const counts = { frameCount: Number(nb_read_frames), duration: Number(format.duration) };
    return { codec, width, height, ...counts, pictures };
  } finally {
    rmSync(folder, { recursive: true });
  }
};
