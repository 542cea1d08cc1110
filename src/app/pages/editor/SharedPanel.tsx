import { useEffect, useState } from 'react';
import type { SharedPanelProps } from '#animation/editor/ui';
import { attempt } from '../../studio/attempt';
import type { OtherRooms } from '../../studio/otherRooms';
import { useStudio } from '../../studio/useStudio';

/** Who else is in the open shared project, and everything that people keep around it. It is loaded with the first one. */
export function SharedPanel(props: SharedPanelProps) {
  const studio = useStudio();
  const session = useStudio(({ openWork }) => openWork?.session);
  const [screens, setScreens] = useState<OtherRooms['collaborationScreens']>();
  useEffect(() => {
    attempt(studio, async () => setScreens(await studio.rooms.load('collaborationScreens')));
  }, [studio]);
  return session && screens && <screens.CollaborationProjectPanel client={session} {...props} />;
}
