import { detailOf, listen } from '#platform';
import { attempt } from '../attempt';
import { reviewFigmaTransfer } from '../imports/createFigmaImports';
import type { Studio } from '../Studio';
import { createPluginLinks } from './createPluginLinks';

/**
 * Opens what the address's fragment names, now and whenever it changes. The result ends that. Chats take a bracket or a comma behind a link for a part
 * of it.
 */
export function followLinks(studio: Studio): () => void {
  const { host, surroundings, pluginLinkOrigin } = studio.services;
  const openPluginLink = createPluginLinks(studio);
  const openFragment = () => {
    openInvitation(studio);
    openFigmaTransfer(studio);
    const pluginId = /^#vux-plugin=([\w.-]*[\w-])[.,;:!?)]*$/.exec(surroundings.fragment())?.[1];
    if (pluginId) openPluginLink(pluginId, pluginLinkOrigin);
  };
  openFragment();
  const endListening = listen(studio.services.surroundings.events, {
    hashchange: openFragment,
    'brindlarc-open-plugin'(event) {
      const { id, origin } = detailOf(event);
      if (typeof id === 'string' && typeof origin === 'string') openPluginLink(id, origin);
    },
  });
  host.announcePluginLinks();
  return endListening;
}

/** An invitation to a shared project. */
function openInvitation({ pages, services }: Studio): void {
  const { surroundings } = services;
  const parameter = new URLSearchParams(surroundings.fragment().slice(1)).get('vux-collab') ?? '';
  const [, invitation] = /^([\w-]{43})[^\w-]*$/.exec(parameter) ?? [];
  if (!invitation) return;
  surroundings.removeFragment();
  pages.openOverlay('roomLibrary', { invitation });
}

/** A design that came from Figma inside the link. */
function openFigmaTransfer(studio: Studio): void {
  const { rooms, services } = studio;
  const fragment = services.surroundings.fragment();
  if (!fragment.startsWith('#vux-figma=')) return;
  services.surroundings.removeFragment();
  attempt(studio, async () => {
    const { readFigmaTransferLink } = await rooms.load('designLibrary');
    const text = readFigmaTransferLink(fragment);
    if (text) await reviewFigmaTransfer(studio, text);
  });
}
