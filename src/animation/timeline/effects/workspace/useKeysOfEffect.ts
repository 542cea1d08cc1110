import { useEffect } from 'react';
import { isTextEntryTarget, listen } from '#platform';
import { useTimeline } from '../../panel/useTimeline';
import { choiceKey } from '../keepLayer';

/**
 * While an effect is edited, keys that copy or remove the choice are for its selected key or for itself, and never for its layer. They are heard of
 * everywhere in the timeline. Where nothing has the focus, the place where the user was last counts: it is often gone with the list of effects or with a
 * deleted key. An effect that has just come shows the frame of its layer, and nobody has turned to the effect itself yet: then only what would lose the
 * layer is kept from it.
 */
export function useKeysOfEffect(): void {
  const { core, effectKeys } = useTimeline();
  useEffect(() => {
    const isInTimeline = (element: Element) => !!core.area?.parentElement?.contains(element);
    let wasHere = true;
    let isNew = true;
    const follow = ({ target }: Event) => {
      // Menus and dialogs lead back to where they were opened.
      if (!(target instanceof Element) || target.closest('[role="menu"], [aria-modal="true"]')) return;
      wasHere = isInTimeline(target);
      isNew = false;
    };
    function isForEffect(): boolean {
      const { selectedKeys, layerSelection } = core.input;
      const focused = document.activeElement ?? document.body;
      const isHere = focused === document.body ? wasHere : isInTimeline(focused);
      return isHere && !selectedKeys.length && !layerSelection;
    }
    const endFollowing = listen(document, { pointerdown: follow, focusin: follow }, true);
    const endKeys = listen(document, {
      keydown(event) {
        const act = choiceKey(event);
        if (!act || act === 'duplicate' || event.defaultPrevented || !isForEffect()) return;
        if (isNew && act === 'copy') return;
        event.preventDefault();
        const effect = effectKeys.picked()?.effect;
        if (act === 'copy' && effect) effectKeys.copyEffect(effect);
      },
      cut(event) {
        if (!isTextEntryTarget(document.activeElement) && isForEffect()) event.preventDefault();
      },
    });
    return () => {
      endFollowing();
      endKeys();
    };
  }, [core, effectKeys]);
}
