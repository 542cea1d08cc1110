import { useEffect } from 'react';
import { isTextEntryTarget, listen } from '#platform';
import { useTimeline } from '../../panel/useTimeline';
import { choiceKey } from '../keepLayer';

/**
 * While an effect is edited, keys that mean the choice are for its selected key or for itself, and never for its layer. They are heard of everywhere in
 * the timeline and where nothing has the focus, since that is often gone with the list of effects or with a deleted key.
 */
export function useKeysOfEffect(): void {
  const { core, effectKeys } = useTimeline();
  useEffect(() => {
    function isForEffect(): boolean {
      const { selectedKeys, layerSelection } = core.input;
      const focused = document.activeElement ?? document.body;
      const isHere = focused === document.body || !!core.area?.parentElement?.contains(focused);
      return isHere && !selectedKeys.length && !layerSelection;
    }
    return listen(document, {
      keydown(event) {
        const act = choiceKey(event);
        if (!act || event.defaultPrevented || !isForEffect()) return;
        event.preventDefault();
        const effect = effectKeys.picked()?.effect;
        if (act === 'copy' && effect) effectKeys.copyEffect(effect);
      },
      cut(event) {
        if (!isTextEntryTarget(document.activeElement) && isForEffect()) event.preventDefault();
      },
    });
  }, [core, effectKeys]);
}
