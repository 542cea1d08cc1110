import { HandIcon } from '@phosphor-icons/react/dist/csr/Hand';
import type { CanvasTool } from './CanvasTool';

/** Moves the view. Chosen again, it gives way to the tool that was there before. */
export const handTool: CanvasTool = {
  name: 'Перемещать вид',
  icon: HandIcon,
  cursor: 'grab',
  pressedCursor: 'grabbing',
  choose: ({ store }) =>
    store.setState(({ tool, toolBehindHand }) =>
      tool === 'hand' ? { tool: toolBehindHand } : { tool: 'hand', toolBehindHand: tool },
    ),
  press: ({ view }, event) => void view.beginPan(event),
};
