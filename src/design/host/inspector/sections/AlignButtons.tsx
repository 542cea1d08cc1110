/*
 * Draws a row of six icon buttons that move layers to an edge or the middle along one axis. The
 * buttons come from the constant table at the end, whose axis and mode go unchanged to
 * `editor.alignToParent` within `act`. The component keeps no state of its own: whether alignment
 * is possible is asked of the editor at each render. What the caller passes as children follows
 * the six buttons in the same fieldset.
 */
import { AlignBottomSimpleIcon } from '@phosphor-icons/react/dist/csr/AlignBottomSimple';
import { AlignCenterHorizontalSimpleIcon } from '@phosphor-icons/react/dist/csr/AlignCenterHorizontalSimple';
import { AlignCenterVerticalSimpleIcon } from '@phosphor-icons/react/dist/csr/AlignCenterVerticalSimple';
import { AlignLeftSimpleIcon } from '@phosphor-icons/react/dist/csr/AlignLeftSimple';
import { AlignRightSimpleIcon } from '@phosphor-icons/react/dist/csr/AlignRightSimple';
import { AlignTopSimpleIcon } from '@phosphor-icons/react/dist/csr/AlignTopSimple';
import type { ReactNode } from 'react';
import { translate } from '#platform';
import { IconButton } from '#platform/ui';
import { canAlign } from '../../commands/arrangeCommands';
import type { InspectedLayers } from '../InspectedLayers';
import styles from '../Inspector.module.css';

interface AlignButtonsProps {
  layers: InspectedLayers;
  /** Stand behind them. */
  children?: ReactNode;
}

/** Lays several layers along each other, or one along its frame. */
export function AlignButtons({ layers: { act, editor }, children }: AlignButtonsProps) {
  // One answer serves the whole row, so the six buttons are enabled or disabled together, whatever
  // their axis.
  const disabled = !canAlign(editor);
  return (
    <fieldset aria-label={translate('Быстрое выравнивание')} className={styles.align}>
      {places.map(({ name, axis, mode, Icon }) => (
        <IconButton
          key={name}
          label={translate(name)}
          disabled={disabled}
          onClick={() => act(() => void editor.alignToParent(axis, mode))}
        >
          <Icon />
        </IconButton>
      ))}
      {children}
    </fieldset>
  );
}

/**
 * The axis is the one along which layers move: 'vertical' with 'max' means the bottom edge. The
 * order here is the order on screen, and names must differ because they are also the React keys.
 */
const places = [
  { name: 'По левому краю', axis: 'horizontal', mode: 'min', Icon: AlignLeftSimpleIcon },
  { name: 'По центру X', axis: 'horizontal', mode: 'center', Icon: AlignCenterHorizontalSimpleIcon },
  { name: 'По правому краю', axis: 'horizontal', mode: 'max', Icon: AlignRightSimpleIcon },
  { name: 'По верхнему краю', axis: 'vertical', mode: 'min', Icon: AlignTopSimpleIcon },
  { name: 'По центру Y', axis: 'vertical', mode: 'center', Icon: AlignCenterVerticalSimpleIcon },
  { name: 'По нижнему краю', axis: 'vertical', mode: 'max', Icon: AlignBottomSimpleIcon },
] as const;
