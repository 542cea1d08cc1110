import { IconContext } from '@phosphor-icons/react/dist/lib/context';
import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { browserServices, createStudio, type RoomLoaders } from '#app';
import { App } from '#app/ui';
import {
  followScreenKeyboard,
  hasNativeChrome,
  holdMiddlePaste,
  hostBridge,
  initPreferences,
  isNativeShell,
  keepPageDuringDrags,
  startPinchAsWheel,
  withTexts,
} from '#platform';
import { TooltipLayer, watchDoublePresses } from '#platform/ui';

/** The rooms that the pages open when somebody needs them. */
const rooms: RoomLoaders = {
  addons: () => withTexts(import('#extensions/addons')),
  addonScreens: () => withTexts(import('#extensions/addons/ui')),
  assistantScreens: () => withTexts(import('#extensions/assistant/ui')),
  designFormats: () => withTexts(import('#design/formats')),
  designLibrary: () => withTexts(import('#design/host')),
  designScreens: () => withTexts(import('#design/host/ui')),
  editor: () => withTexts(import('#animation/editor/ui')),
  collaboration: () => withTexts(import('#collaboration/session')),
  collaborationScreens: () => withTexts(import('#collaboration/screens/ui')),
  formats: () => withTexts(import('#animation/formats')),
  extensionScreens: () => withTexts(import('#extensions/community/ui')),
  kitDesigns: () => withTexts(import('#design/host/kits/design')),
  kitScreens: () => withTexts(import('#design/host/ui')),
  packageScreens: () => withTexts(import('#extensions/packages/ui')),
  plugins: () => withTexts(import('#extensions/plugins')),
  pluginScreens: () => withTexts(import('#extensions/plugins/ui')),
  formatScreens: () => withTexts(import('#animation/formats/ui')),
};

const root = document.getElementById('root');
if (!root) throw new Error('The page has no root element.');
const marks = document.documentElement.dataset;
marks.uiStyle = 'system';
await initPreferences();
markNativeChrome();
addEventListener('brindlarc-native-ready', markNativeChrome);
startPinchAsWheel();
holdMiddlePaste();
keepPageDuringDrags();
followScreenKeyboard();
watchDoublePresses();

/** Screen readers hear the names of the controls; their icons would only be more pictures without a name. */
const silentIcons = { color: 'currentColor', size: '1em', weight: 'regular', 'aria-hidden': true } as const;

const studio = createStudio(browserServices(rooms));
createRoot(root).render(
  <StrictMode>
    <IconContext.Provider value={silentIcons}>
      <TooltipLayer>
        <App studio={studio} />
      </TooltipLayer>
    </IconContext.Provider>
  </StrictMode>,
);

// Host shells bring the page along. Browsers allow this worker on the device itself and with HTTPS only.
if (import.meta.env.PROD && !isNativeShell() && 'serviceWorker' in navigator)
  navigator.serviceWorker.register('/offline.js').catch(() => {}); // the page works without it, as long as it has its server

/** The bridge may come after the start. */
function markNativeChrome(): void {
  const bridge = hostBridge();
  if (hasNativeChrome(bridge)) marks.nativeChrome = bridge?.platform;
}
