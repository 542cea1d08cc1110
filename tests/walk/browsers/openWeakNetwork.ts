import { connect, createServer, type Socket } from 'node:net';
import { pipeline } from 'node:stream/promises';
import { setTimeout as wait } from 'node:timers/promises';

/** A device's own way to the server, which can be slow and break off at any moment. */
export async function openWeakNetwork(serverAddress: string) {
  const { hostname, port } = new URL(serverAddress);
  const wires = new Set<Socket>();
  const network = {
    address: '',
    isOpen: true,
    /** How late everything arrives that is on its way. */
    delayMs: 0,
    /** The next answer to such a request goes to nobody. */
    losesAnswerTo: null as RegExp | null,
    /** All that is on its way is gone. */
    cut() {
      for (const wire of wires) wire.destroy();
    },
    recover() {
      Object.assign(network, { isOpen: true, delayMs: 0, losesAnswerTo: null });
    },
    close() {
      network.cut();
      entrance.close();
    },
  };

  const entrance = createServer((near) => {
    if (!network.isOpen) return near.destroy();
    const far = connect(Number(port), hostname);
    for (const wire of [near, far]) {
      wires.add(wire);
      wire.on('close', () => wires.delete(wire));
    }
    let request = '';
    carry(near, far, (part) => {
      [request] = /^[A-Z]+ \/\S*/.exec(part.toString('latin1', 0, 200)) ?? [request];
    });
    carry(far, near, () => {
      if (!network.losesAnswerTo?.test(request)) return;
      network.losesAnswerTo = null;
      near.destroy();
    });
  });

  /** One end that breaks off takes the other along. */
  function carry(from: Socket, to: Socket, meet: (part: Buffer) => void): void {
    async function* late(parts: AsyncIterable<Buffer>) {
      for await (const part of parts) {
        meet(part);
        if (network.delayMs) await wait(network.delayMs);
        yield part;
      }
    }
    pipeline(from, late, to).catch(() => {
      from.destroy();
      to.destroy();
    });
  }

  await new Promise<void>((resolve) => entrance.listen(0, '127.0.0.1', resolve));
  const place = entrance.address();
  if (!place || typeof place === 'string') throw new Error('The network has no address.');
  network.address = `http://127.0.0.1:${place.port}`;
  return network;
}
