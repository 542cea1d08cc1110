import { isIntegerWithin } from '#basics';
import { maxCloudDesignBytes, validateDesignSummary } from '../designs/checkDesign';
import type { DesignDescription } from '../designs/DesignDocument';
import { hasExactKeys } from './hasExactKeys';

/** A device's copy of a design: the server's version that it comes from, and when that was saved, unless it was changed since. */
export interface KnownDesign {
  version: number;
  updatedAt?: string;
}

/** What the server says to a device's copies, by their ids. */
export interface RecognisedDesigns {
  unknown: readonly string[];
  earlier: readonly string[];
  /** The server has them now, also if its list lacked them. */
  present: readonly string[];
}

/** Hours of work, of which the server hears with each upload: it may have lost them. */
export const mostToldStates = 200;

/** A design as the server lists it. */
export interface RemoteDesignInfo extends DesignDescription {
  byteLength: number;
  /** Counts from 1. */
  version: number;
}

export function validateRemoteDesignInfo(value: unknown): RemoteDesignInfo {
  if (!hasExactKeys(value, ['id', 'title', 'createdAt', 'updatedAt', 'byteLength', 'version']))
    throw new Error('Некорректный ответ сервера дизайнов.');
  validateDesignSummary(value);
  const { byteLength, version } = value;
  if (!isIntegerWithin(version, 1, Number.MAX_SAFE_INTEGER) || !isIntegerWithin(byteLength, 12, maxCloudDesignBytes))
    throw new Error('Некорректный размер или версия дизайна.');
  return value as unknown as RemoteDesignInfo;
}
