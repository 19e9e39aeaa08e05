/** What the game is called, wherever its name is written. */
export const GAME_NAME = 'Tarvo World';
