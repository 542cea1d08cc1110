/** How many of a shared project's last operations everybody can name who has it: a server that comes back from a backup gets back what these did. */
export const rememberedOperations = 1000;
