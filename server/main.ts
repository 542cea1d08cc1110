import { mkdir } from 'node:fs/promises';
import { fileURLToPath } from 'node:url';
import { review } from './community/review';
import { createServer } from './createServer';
import { openDatabase } from './database/openDatabase';
import { settings } from './settings';

await mkdir(settings.dataFolder, { recursive: true });
const command = process.argv.slice(2);
if (command.length) console.log(review(openDatabase(settings.dataFolder), command));
else await openStudio();

async function openStudio() {
  if (settings.hasTestSwitches && settings.host !== '127.0.0.1')
    throw new Error('Test switches are for this machine only.');
  const server = await createServer({ ...settings, pageFolder: fileURLToPath(new URL('../page', import.meta.url)) });
  const address = await server.listen({ host: settings.host, port: settings.port });
  console.log(`The studio is open: ${address}`);

  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    process.once(signal, async () => {
      await server.close();
      process.exit(0);
    });
  }
}
