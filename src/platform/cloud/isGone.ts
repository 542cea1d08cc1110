import { statusOf } from '../host/errorWithStatus';
import { isForeignAnswer } from './uploadRefusals';

/** Whether the server no longer has what it was asked about, or never had it. What answers in its place can't know that. */
export function isGone(failure: unknown): boolean {
  return statusOf(failure) === 404 && !isForeignAnswer(failure);
}
