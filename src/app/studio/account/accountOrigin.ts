import type { StudioServices } from '../StudioServices';

/** The server that the account lives on: the connected one, else the one that served the page. */
export function accountOrigin({ server, surroundings }: StudioServices): string {
  return server.serverOrigin() || surroundings.origin();
}
