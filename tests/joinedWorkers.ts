import { isAbsolute } from 'node:path';
import { build, type Plugin, type Rolldown } from 'vite';
import { drawingLibraryPlugin } from '../tools/page/drawingLibraryPlugin.js';

/**
 * Hands out each worker as one file, as the built page has it. The development server would give every new worker its hundreds of modules one by one.
 * A worker is joined once, and anew after one of its modules has changed.
 */
export function joinedWorkers(): Plugin {
  return {
    name: 'joined-workers',
    enforce: 'pre',
    load: {
      filter: { id: /\?worker_file&type=module/ },
      async handler(id) {
        const { code, moduleIds } = await joinModules(id.replace(/\?.*/, ''));
        for (const path of moduleIds) if (isAbsolute(path)) this.addWatchFile(path);
        return code;
      },
    },
  };
}

async function joinModules(input: string): Promise<Rolldown.OutputChunk> {
  const joined = await build({
    configFile: false,
    logLevel: 'warn',
    plugins: [drawingLibraryPlugin()],
    build: {
      write: false,
      minify: false,
      target: 'es2022',
      rolldownOptions: { input, output: { codeSplitting: false } },
    },
  });
  const [{ output }] = [joined].flat() as Rolldown.RolldownOutput[]; // It watches nothing.
  return output[0];
}
