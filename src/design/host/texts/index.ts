/*
 * Passes the build-provided rows to the platform once, on import; exports nothing.
 */
import rows from 'virtual:texts';
import { addTexts } from '#platform';

addTexts(rows);
