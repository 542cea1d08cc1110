/** What a deployment may set when it builds the studio, each by an environment variable. Whatever needs an empty one is not shown. */
export const deployment = {
  /** The server that a browser starts with in place of the page's own. */
  serverOrigin: textOf(import.meta.env.VITE_SERVER_ORIGIN),
  /** The server that the studio starts with inside a host shell. */
  defaultServerOrigin: textOf(import.meta.env.VITE_DEFAULT_SERVER_ORIGIN),
  /** Origins of earlier servers, separated by spaces. Whoever still uses one moves to the default. */
  retiredServerOrigins: textOf(import.meta.env.VITE_RETIRED_SERVER_ORIGINS)
    .split(' ')
    .filter(Boolean),
  /** The one origin whose links to plugins are followed. */
  pluginLinkOrigin: textOf(import.meta.env.VITE_PLUGIN_LINK_ORIGIN),
  /** Where people find the studio. */
  publicAddress: textOf(import.meta.env.VITE_PUBLIC_ADDRESS),
  /** The address of the community's chat. */
  communityChat: textOf(import.meta.env.VITE_COMMUNITY_CHAT),
};

function textOf(variable: string | undefined): string {
  return variable ?? '';
}
