import { isPluginId } from './PluginManifest';

/** Whether a link may name this plugin: one that somebody published, or one that ships with the studio. */
export function isPluginPublicationId(id: string): boolean {
  return publicationId.test(id) || (id.startsWith(builtIn) && isPluginId(id.slice(builtIn.length)));
}

const publicationId = /^[\da-f]{8}-[\da-f]{4}-[\da-f]{4}-[\da-f]{4}-[\da-f]{12}$/;

const builtIn = 'builtin-';
