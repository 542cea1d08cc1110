import { spawn } from 'node:child_process';
import { createInterface } from 'node:readline';

export interface Program {
  /** The first text that the program wrote and that the pattern found. */
  said: string;
  /** Ends the program with all that it started. */
  end(): void;
}

/** Starts a program and waits until it says what the pattern looks for. Nothing when it isn't installed or ends before. */
export function startProgram(name: string, words: string[], pattern: RegExp): Promise<Program | undefined> {
  const program = spawn(name, words, { detached: true, stdio: ['ignore', 'pipe', 'pipe'] });
  const end = () => {
    if (program.pid !== undefined && program.exitCode === null) process.kill(-program.pid);
  };
  return new Promise((resolve) => {
    for (const output of [program.stdout, program.stderr])
      createInterface(output).on('line', (line) => {
        const [said] = pattern.exec(line) ?? [];
        if (said !== undefined) resolve({ said, end });
      });
    program.on('error', () => resolve(undefined)).on('exit', () => resolve(undefined));
  });
}
