import type { ReactNode } from 'react';
import { ErrorBoundary } from '#platform/ui';
import type { OtherRooms, RoomName } from '../studio/otherRooms';
import { useStudio } from '../studio/useStudio';
import { Loaded } from './Loaded';

interface RoomPartProps<Name extends RoomName> {
  room: Name;
  children(screens: OtherRooms[Name]): ReactNode;
  /** Stands there until the room is loaded, and when it can't be. */
  instead?: ReactNode;
}

/** A part of a page that comes from another room. */
export function RoomPart<Name extends RoomName>({ room, children, instead = null }: RoomPartProps<Name>) {
  const { rooms } = useStudio();
  return (
    <ErrorBoundary fallback={() => instead}>
      <Loaded load={rooms.loaderOf(room)} meanwhile={instead}>
        {children}
      </Loaded>
    </ErrorBoundary>
  );
}
