/**
 * The options of a small dialog in which the user types. A tap beside it doesn't close it: often it is only
 * meant to close the keyboard, and the text would be lost.
 */
export const typedDialog = { cssClass: 'modal-center-menu', backdropDismiss: false };
