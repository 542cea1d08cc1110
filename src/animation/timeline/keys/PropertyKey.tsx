/*
 * Ties a general `KeyDiamond` to one key of a layer's property. It builds the key's reference and
 * its texts, and turns the gestures of the diamond into calls of the timeline's shared `keyDrag`,
 * `modes` and store.
 */
import type { AnimatableProperty } from '#animation/document';
import { translate } from '#platform';
import { remembered } from '#platform/ui';
import { useTimeline } from '../panel/useTimeline';
import { propertyLabel } from '../properties/propertyLabels';
import { KeyDiamond, type KeyDiamondProps } from './KeyDiamond';

interface PropertyKeyProps extends Omit<KeyDiamondProps, 'label' | 'description' | 'tooltip' | 'hands' | 'onMenu'> {
  layerId: string;
  layerName: string;
  isLocked: boolean;
  property: AnimatableProperty;
  /**
   * Here it only chooses the description, after `isLocked`. Whether a drag may begin is asked of
   * the owner's input in `createKeyDrag`.
   */
  readOnly: boolean;
}

/** One key of a property, to be chosen, dragged, eased and deleted. */
export const PropertyKey = remembered(function PropertyKey({
  layerId,
  layerName,
  isLocked,
  property,
  readOnly,
  ...diamond
}: PropertyKeyProps) {
  const { core, keyDrag, modes, store } = useTimeline();
  const { shown, selection } = diamond;
  const ref = { layerId, property, id: shown.id };
  const name = propertyLabel(property);
  const choose = () => modes.goToKey(ref, shown);
  return (
    <KeyDiamond
      {...diamond}
      label={translate('{v0}, {v1}, ключ {v2} с', { v0: layerName, v1: name, v2: shown.time.toFixed(2) })}
      description={translate(
        isLocked
          ? 'Слой заблокирован'
          : readOnly
            ? 'Только просмотр'
            : 'Нажмите для выбора или перетащите для перемещения. Стрелки — один кадр, Shift — десять.',
      )}
      tooltip={translate('{v0} · {v1} с', { v0: name, v1: shown.time.toFixed(2) })}
      hands={{
        ...keyDrag,
        // These come after the spread to replace the methods of `keyDrag` that need to know the
        // key. `isOpen`, `move`, `release` and `cancel` pass through, since they work on whichever
        // drag is open.
        press: (press) => keyDrag.press({ ref, key: shown, ...press }),
        choose,
        // Clears the whole selection, not this key alone.
        deselect: () => core.input.onSelectKeys([]),
        nudge: (frames) => keyDrag.nudge(ref, shown, frames),
        remove: () => keyDrag.remove(ref),
      }}
      onMenu={(x, y) => {
        // A key that is already selected keeps the others selected with it, so that the menu is
        // for all of them.
        if (selection === 'none') choose();
        // A press that hasn't moved is ended and the menu opens; once the key is being dragged,
        // `letGo` returns false and no menu comes.
        if (keyDrag.letGo()) store.setState({ keyMenu: { x, y, ref } });
      }}
    />
  );
});
