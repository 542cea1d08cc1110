/*
 * Hands each message to one answerer and posts back its reply, if any.
 */
import { createAepAnswers } from './createAepAnswers';

const answer = createAepAnswers();

addEventListener('message', ({ data }: MessageEvent<unknown>) => {
  const reply = answer(data);
  if (reply) postMessage(reply);
});
