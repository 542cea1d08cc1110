import { useAtTime } from '../panel/useTimeline';

/** Whether a time, in seconds, lies where the tracks show now. */
export function useIsInView(time: number): boolean {
  return useAtTime((_, { axis, xOf }) => {
    const { gutter, width } = axis();
    return xOf(time) >= gutter && xOf(time) <= width;
  });
}
