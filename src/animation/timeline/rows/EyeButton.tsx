/*
 * Renders one button with two roles, picked by isChoosing. Normally it shows and toggles the
 * visibility of a layer; while layers are being chosen it shows whether this one is among them.
 * Icon, label, tooltip and pressed state switch together.
 */
import { CheckCircleIcon } from '@phosphor-icons/react/dist/csr/CheckCircle';
import { CircleIcon } from '@phosphor-icons/react/dist/csr/Circle';
import { EyeIcon } from '@phosphor-icons/react/dist/csr/Eye';
import { EyeSlashIcon } from '@phosphor-icons/react/dist/csr/EyeSlash';
import { translate } from '#platform';
import { IconButton } from '#platform/ui';
import { useTimeline } from '../panel/useTimeline';
import type { LayerLook } from './LayerLook';

interface EyeButtonProps {
  layer: Pick<LayerLook, 'id' | 'name' | 'visible'>;
  isChoosing: boolean;
  isChosen: boolean;
  /**
   * Blocks the visibility role only: while layers are being chosen the button works in a read-only
   * timeline too.
   */
  readOnly: boolean;
}

/** Shows and hides a layer; while several layers are being chosen it is their check mark. */
export function EyeButton({ layer, isChoosing, isChosen, readOnly }: EyeButtonProps) {
  const { choice, core } = useTimeline();
  // Choosing wins over visibility: a visible layer that is not chosen gets the empty circle, not
  // the eye.
  const Icon = isChoosing ? (isChosen ? CheckCircleIcon : CircleIcon) : layer.visible ? EyeIcon : EyeSlashIcon;
  return (
    <IconButton
      label={translate(isChoosing ? 'Выбор слоя {v0}' : 'Видимость слоя {v0}', { v0: layer.name })}
      data-tooltip={isChoosing ? 'false' : translate('Видимость слоя')}
      aria-pressed={isChoosing ? isChosen : layer.visible}
      disabled={readOnly && !isChoosing}
      onClick={(event) => choice.click(layer.id, event, () => core.input.onToggle(layer.id))}
    >
      <Icon weight={isChoosing && isChosen ? 'fill' : 'regular'} />
    </IconButton>
  );
}
