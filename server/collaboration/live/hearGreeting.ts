import type { VisitorSocket } from '../../answers/VisitorSocket';

const longestWaitMs = 10_000;

/** Waits for a socket's first message, but not for long. */
export function hearGreeting(socket: VisitorSocket, answer: (text: string) => void): void {
  const timer = setTimeout(() => socket.terminate(), longestWaitMs);
  socket.onceClosed(() => clearTimeout(timer));
  socket.listen((text) => {
    clearTimeout(timer);
    socket.listen(() => {});
    answer(text);
  });
}
