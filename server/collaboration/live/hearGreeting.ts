import type { Socket } from 'node:net';
import type { WebSocket } from '@fastify/websocket';

const longestWaitMs = 10_000;
const largestGreeting = 64 * 1024;

/** Waits for a socket's first message. Until then anybody may be there, so it may say little, and not for long. */
export function hearGreeting(socket: WebSocket, line: Socket, answer: (text: string) => void): void {
  let heard = 0;
  const countBytes = ({ length }: Buffer) => {
    heard += length;
    if (heard > largestGreeting) socket.terminate();
  };
  const stopWaiting = () => {
    clearTimeout(timer);
    line.off('data', countBytes);
  };
  const timer = setTimeout(() => socket.terminate(), longestWaitMs);
  line.on('data', countBytes);
  socket.once('close', stopWaiting);
  socket.once('message', (message) => {
    stopWaiting();
    const text = String(message); // it may have come packed, and small
    if (text.length > largestGreeting) socket.terminate();
    else answer(text);
  });
}
