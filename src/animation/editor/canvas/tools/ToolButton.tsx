/*
 * Shows one canvas tool as a button, with its name and icon from the `canvasTools` table; a click
 * goes to `screen.chooseTool`.
 */
import { translate } from '#platform';
import { IconButton } from '#platform/ui';
import { useEditor } from '../../useEditor';
import { type CanvasToolName, canvasTools } from './canvasTools';

export function ToolButton({ tool, disabled }: { tool: CanvasToolName; disabled?: boolean }) {
  const { screen } = useEditor();
  // While the hand is chosen, its own button is pressed, not that of `toolBehindHand`.
  const isChosen = useEditor((state) => state.tool === tool);
  const { name, icon: Icon } = canvasTools[tool];
  return (
    <IconButton
      label={translate(name)}
      active={isChosen}
      aria-pressed={isChosen}
      disabled={disabled}
      onClick={() => screen.chooseTool(tool)}
    >
      <Icon weight={isChosen ? 'fill' : 'regular'} />
    </IconButton>
  );
}
