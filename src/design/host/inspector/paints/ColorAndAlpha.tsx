import { type Color, colorToHex } from '#design/scene';
import { ColorField } from '#platform/ui';
import { PropertyPercent } from '../fields/PropertyPercent';
import { partOf, type ValueEdit } from '../fields/ValueEdit';
import { withHex } from './newSolidPaint';

interface ColorAndAlphaProps {
  label: string;
  alphaLabel: string;
  color: Color;
  edit: ValueEdit<{ color: Color }>;
}

/** A colour, and how opaque it is. */
export function ColorAndAlpha({ label, alphaLabel, color, edit }: ColorAndAlphaProps) {
  const picked = partOf(edit, (hex: string) => ({ color: withHex(color, hex) }));
  return (
    <>
      <ColorField label={label} value={colorToHex(color)} onPreview={picked.show} onDone={picked.finish} />
      <PropertyPercent
        label={alphaLabel}
        caption=""
        value={color.a}
        edit={partOf(edit, (a) => ({ color: { ...color, a } }))}
      />
    </>
  );
}
