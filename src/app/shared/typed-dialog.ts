/**
 * How a small dialog opens in which the user types: a tap beside it, which often only means the
 * keyboard, would lose the text.
 */
export const typedDialog = { cssClass: 'modal-center-menu', backdropDismiss: false };
