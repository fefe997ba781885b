/**
 * Comes as `info` with a navigation that takes the user away from whatever he was doing: forms that
 * Ionic closes for it stay kept.
 */
export const calledAway = 'called away';
