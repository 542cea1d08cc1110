/*
 * Shows one colour, or the same colour of several layers, as a hex field and an alpha field that
 * share one edit. `partOf` turns what either field yields into a function on colours for that
 * edit.
 */
import { type Color, colorToHex } from '#design/scene';
import { translate } from '#platform';
import { ColorField } from '#platform/ui';
import { PropertyPercent } from '../fields/PropertyPercent';
import { partOf, type ValueEdit } from '../fields/ValueEdit';
import { sharedValue } from '../sharedValue';
import { withHex } from './newSolidPaint';

interface ColorAndAlphaProps {
  label: string;
  alphaLabel: string;
  /** The same one of several layers. */
  colors: readonly Color[];
  /**
   * Takes a function instead of a finished colour, so that a new hex leaves a colour its own
   * alpha, and the other way round.
   */
  edit: ValueEdit<(color: Color) => Color>;
}

/** A colour, and how opaque it is. */
export function ColorAndAlpha({ label, alphaLabel, colors, edit }: ColorAndAlphaProps) {
  const picked = partOf(edit, (hex: string) => (color) => withHex(color, hex));
  return (
    <>
      <ColorField
        label={label}
        value={sharedValue(colors, colorToHex)}
        placeholder={translate('Разные')}
        onPreview={picked.show}
        onDone={picked.finish}
      />
      <PropertyPercent
        label={alphaLabel}
        caption=""
        value={sharedValue(colors, ({ a }) => a)}
        edit={partOf(edit, (a) => (color) => ({ ...color, a }))}
      />
    </>
  );
}
