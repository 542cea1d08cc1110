/*
 * Renders the toolbar for the selected layer: the copy and delete buttons, and a button that opens
 * a menu with the remaining actions. What the layer allows is condensed into one small object,
 * from which the labels and disabled states follow. The items change nothing themselves; they call
 * the owner's callbacks, and an item whose callback is absent is disabled.
 */
import { ArrowDownIcon } from '@phosphor-icons/react/dist/csr/ArrowDown';
import { ArrowUpIcon } from '@phosphor-icons/react/dist/csr/ArrowUp';
import { BezierCurveIcon } from '@phosphor-icons/react/dist/csr/BezierCurve';
import { CaretDownIcon } from '@phosphor-icons/react/dist/csr/CaretDown';
import { ClockIcon } from '@phosphor-icons/react/dist/csr/Clock';
import { LockSimpleIcon } from '@phosphor-icons/react/dist/csr/LockSimple';
import { LockSimpleOpenIcon } from '@phosphor-icons/react/dist/csr/LockSimpleOpen';
import { SlidersHorizontalIcon } from '@phosphor-icons/react/dist/csr/SlidersHorizontal';
import { useState } from 'react';
import { translate } from '#platform';
import { Button, MenuAt, MenuItem } from '#platform/ui';
import { useOwner } from '../panel/useTimeline';
import { CopyOrDelete } from './CopyOrDelete';

/** What can be done with the selected layer as a whole. */
export function LayerActions() {
  // Each of the three may be undefined, and that is how an owner says that an action is not
  // available.
  const { onLayerAction, onEditProperties, onEditShape } = useOwner((input) => ({
    onLayerAction: input.onLayerAction,
    onEditProperties: input.onEditProperties,
    onEditShape: input.onEditShape,
  }));
  // Picks plain values rather than the layer, so the markup below needs no check for a missing
  // layer.
  const layer = useOwner(({ project: { layers } }, core) => {
    // With no layer the empty object stands in. The zero defaults matter then, and also for a
    // layer without times, because toFixed is called on both: the timing item reads 0.0–0.0
    // instead of throwing.
    const { id, locked, svg, image, compositionId, inPoint = 0, outPoint = 0 } = core.layer() ?? {};
    // Layers with an SVG or an image have no points to edit, so their menu lacks that item
    // altogether. For a composition the same item stays, but its text speaks of opening it.
    const hasShape = !svg && !image;
    // The last layer in the array is the topmost: 'raise' is disabled for it, and 'lower' for the
    // first. For layers a, b, c with c selected, isLast is true and only 'lower' remains. A single
    // layer is both, so neither move is offered.
    const place = { isFirst: layers[0]?.id === id, isLast: layers.at(-1)?.id === id };
    return { locked, hasShape, isComposition: !!compositionId, inPoint, outPoint, ...place };
  });
  // Null means closed, so the position doubles as the open flag.
  const [menu, setMenu] = useState<{ x: number; y: number } | null>(null);
  // Applies to the two moves only. The lock item checks just the callback, otherwise a locked
  // layer could never be unlocked from here.
  const isFixed = !onLayerAction || layer.locked;
  const lockText = translate(layer.locked ? 'Разблокировать слой' : 'Заблокировать слой');
  return (
    <>
      <CopyOrDelete
        copyLabel={translate('Дублировать слой')}
        deleteLabel={translate('Удалить слой')}
        canCopy={!layer.locked}
        canDelete={!layer.locked}
      />
      <Button
        kind="quiet"
        aria-haspopup="menu"
        aria-expanded={menu !== null}
        onClick={({ currentTarget }) => {
          // Measured at each click, since the button may have moved. The coordinates are relative
          // to the viewport.
          const { left, bottom } = currentTarget.getBoundingClientRect();
          // A second click closes the menu. A button that ends at 40 pixels opens it at 44,
          // leaving a gap of 4.
          setMenu(menu ? null : { x: left, y: bottom + 4 });
        }}
      >
        {translate('Действия слоя')}
        <CaretDownIcon size={12} />
      </Button>
      {menu && (
        <MenuAt {...menu} label={translate('Действия слоя')} onClose={() => setMenu(null)}>
          <MenuItem icon={<SlidersHorizontalIcon />} disabled={!onEditProperties} onClick={() => onEditProperties?.()}>
            {translate('Свойства')}
          </MenuItem>
          {layer.hasShape && (
            <MenuItem icon={<BezierCurveIcon />} disabled={!onEditShape || layer.locked} onClick={onEditShape}>
              {translate(layer.isComposition ? 'Открыть композицию' : 'Редактировать точки')}
            </MenuItem>
          )}
          <MenuItem
            icon={<ArrowUpIcon />}
            aria-label={translate('Переместить слой выше')}
            disabled={isFixed || layer.isLast}
            onClick={() => onLayerAction?.('raise')}
          >
            {translate('Выше')}
          </MenuItem>
          <MenuItem
            icon={<ArrowDownIcon />}
            aria-label={translate('Переместить слой ниже')}
            disabled={isFixed || layer.isFirst}
            onClick={() => onLayerAction?.('lower')}
          >
            {translate('Ниже')}
          </MenuItem>
          <MenuItem
            icon={layer.locked ? <LockSimpleOpenIcon /> : <LockSimpleIcon />}
            disabled={!onLayerAction}
            onClick={() => onLayerAction?.('lock')}
          >
            {lockText}
          </MenuItem>
          <MenuItem icon={<ClockIcon />} disabled={!onEditProperties} onClick={() => onEditProperties?.('timing')}>
            {`${translate('Время слоя')} ${layer.inPoint.toFixed(1)}–${layer.outPoint.toFixed(1)} ${translate('с')}`}
          </MenuItem>
        </MenuAt>
      )}
    </>
  );
}
