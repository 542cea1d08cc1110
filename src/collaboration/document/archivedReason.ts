/** What the server says as it ends the connection of somebody whose project was archived by its owner. */
export const archivedReason = 'archived';
