import { useCallback } from 'react';
import { SpokenReport } from '#platform/ui';
import { usePanel } from '../panel/usePanel';
import { followRoom } from './followRoom';

/** Tells those who hear the page what the bar shows of the others and of the connection. */
export function RoomReport() {
  const { session } = usePanel();
  const follow = useCallback((tell: (text: string) => void) => followRoom(session, tell), [session]);
  return <SpokenReport follow={follow} />;
}
