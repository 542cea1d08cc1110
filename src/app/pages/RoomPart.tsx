import type { ReactNode } from 'react';
import { ErrorBoundary } from '#platform/ui';
import type { OtherRooms, RoomName } from '../studio/otherRooms';
import { useStudio } from '../studio/useStudio';
import { Loaded } from './Loaded';

interface RoomPartProps<Name extends RoomName> {
  room: Name;
  children(screens: OtherRooms[Name]): ReactNode;
  /** Stands there when the room can't be loaded, and until it is, unless `meanwhile` does. */
  instead?: ReactNode;
  meanwhile?: ReactNode;
}

/** A part of a page that comes from another room. */
export function RoomPart<Name extends RoomName>({
  room,
  children,
  instead = null,
  meanwhile = instead,
}: RoomPartProps<Name>) {
  const { rooms } = useStudio();
  return (
    <ErrorBoundary fallback={() => instead}>
      <Loaded load={rooms.loaderOf(room)} meanwhile={meanwhile}>
        {children}
      </Loaded>
    </ErrorBoundary>
  );
}
