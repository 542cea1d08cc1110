import type { PathCommand, Point } from '#design/scene';

/** The command with other points. They come in the order in which they are drawn. */
export function mapPoints(command: PathCommand, move: (point: Point) => Point): PathCommand {
  if (command.type === 'Z') return command;
  if (command.type !== 'C') return { type: command.type, ...move(command) };
  const first = move({ x: command.x1, y: command.y1 });
  const second = move({ x: command.x2, y: command.y2 });
  return { type: 'C', x1: first.x, y1: first.y, x2: second.x, y2: second.y, ...move(command) };
}
