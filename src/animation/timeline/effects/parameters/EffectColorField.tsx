/*
 * Previews a colour on the layer while it is being picked and commits the last one when picking is
 * done. The first preview opens an edit with `openParameterEdit`, later previews feed the same
 * edit, and `onDone` or unmounting closes it. The open edit lives in a ref, so a preview causes no
 * render by itself. The field shows the rest value cut to seven characters: "#11223344" would
 * become "#112233".
 */
import { useEffect, useRef } from 'react';
import { type LayerEffect, restParameter } from '#animation/document';
import { translate } from '#platform';
import { ColorField } from '#platform/ui';
import type { EditedEffects } from '../EditedEffects';
import type { ColorParameter } from './EffectParameter';
import { openParameterEdit } from './openParameterEdit';

interface EffectColorFieldProps {
  edited: EditedEffects;
  effect: LayerEffect;
  parameter: ColorParameter;
  className?: string;
}

/** A colour of an effect. It is tried out while somebody picks, and all of that is one undo step. */
export function EffectColorField({ edited, effect, parameter, ...field }: EffectColorFieldProps) {
  const edit = useRef<{ step: ReturnType<typeof openParameterEdit>; color: string }>(null);
  // The ref is emptied before the commit, so a second call, such as unmounting after `onDone`,
  // finds nothing to commit.
  const end = useRef(() => {
    const ended = edit.current;
    edit.current = null;
    ended?.step('commit', ended.color);
  });
  // Unmounting in the middle of a pick commits the last previewed colour.
  useEffect(() => end.current, []);
  return (
    <ColorField
      {...field}
      isNamed
      label={translate(parameter.label)}
      value={String(restParameter(effect, parameter)).slice(0, 7)}
      disabled={edited.isLocked}
      onPreview={(color) => {
        edit.current ??= { step: openParameterEdit(edited, effect, parameter.key), color };
        edit.current.color = color;
        edit.current.step('update', color);
      }}
      onDone={end.current}
    />
  );
}
