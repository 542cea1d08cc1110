/*
 * Replays path commands on a path builder in their order, shifting the absolute points; what is
 * neither Z, C nor M is drawn as a line.
 */
import type { PathBuilder } from 'canvaskit-wasm';
import type { PathCommand } from '#design/scene';

/** Adds the commands to a path, moved by (x, y). */
export function drawCommands(path: PathBuilder, commands: readonly PathCommand[], x = 0, y = 0): void {
  for (const command of commands) {
    if (command.type === 'Z') path.close();
    else if (command.type === 'C') {
      // The control points shift too, or the curve would bend differently.
      const { x1, y1, x2, y2 } = command;
      path.cubicTo(x + x1, y + y1, x + x2, y + y2, x + command.x, y + command.y);
    } else if (command.type === 'M') path.moveTo(x + command.x, y + command.y);
    else path.lineTo(x + command.x, y + command.y);
  }
}
