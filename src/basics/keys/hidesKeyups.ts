import { isApplePlatform } from './isApplePlatform';

/** Whether other keys may be up again without a word: macOS tells of none that is let go while Command is held. True also for Command itself, which is let go last. */
export function hidesKeyups({ metaKey, key }: { metaKey?: boolean; key?: string }): boolean {
  return (metaKey === true || key === 'Meta') && isApplePlatform();
}
