/*
 * Loads a room and then renders `children` with its screens; until then a waiting sign stands in
 * their place. The type parameter ties the room's name to its screens, so a caller can use only
 * those which that room has.
 */
import type { ReactNode } from 'react';
import type { OtherRooms, RoomName } from '../../studio/otherRooms';
import { useStudio } from '../../studio/useStudio';
import { Loaded } from '../Loaded';
import { Loading } from '../Loading';
import styles from './RoomDialog.module.css';

interface RoomDialogProps<Name extends RoomName> {
  room: Name;
  children(screens: OtherRooms[Name]): ReactNode;
}

/** A dialog of another room, which is loaded first. */
export function RoomDialog<Name extends RoomName>({ room, children }: RoomDialogProps<Name>) {
  const { rooms } = useStudio();
  const waiting = (
    <div className={styles.waiting}>
      <Loading />
    </div>
  );
  return (
    <Loaded load={rooms.loaderOf(room)} meanwhile={waiting}>
      {children}
    </Loaded>
  );
}
