/*
 * Renders a header button that opens the assistant's sheet.
 */
import { SparkleIcon } from '@phosphor-icons/react/dist/csr/Sparkle';
import { translate } from '#platform';
import { Button } from '#platform/ui';
import { useEditor } from '../../useEditor';

/** Opens the assistant. */
export function AssistantButton({ className }: { className: string }) {
  const { screen } = useEditor();
  // Serves as both the spoken name and the tooltip, since the visible text is just "AI".
  const label = translate('AI · текущий проект');
  return (
    <Button
      kind="quiet"
      className={className}
      icon={<SparkleIcon />}
      aria-label={label}
      data-tooltip={label}
      onClick={() => screen.openSheet('assistant')}
    >
      <span>AI</span>
    </Button>
  );
}
