/**
 * Tells users that the cloud can't be reached and device copies are open.
 */
export const cloudUnreachable = 'Облако недоступно. Открыты копии проектов на устройстве.';
