import { mkdir } from 'node:fs/promises';
import { createServer } from './createServer';
import { settings } from './settings';

await mkdir(settings.dataFolder, { recursive: true });
const server = await createServer();
const address = await server.listen({ host: settings.host, port: settings.port });
console.log(`The studio is open: ${address}`);

for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.once(signal, async () => {
    await server.close();
    process.exit(0);
  });
}
