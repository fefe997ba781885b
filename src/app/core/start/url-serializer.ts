import { DefaultUrlSerializer, UrlTree } from '@angular/router';

/** Leaves missing query values out of the address, where they would become the text "undefined". */
export class AppUrlSerializer extends DefaultUrlSerializer {
  override serialize({ root, queryParams, fragment }: UrlTree): string {
    const given = Object.entries(queryParams).filter(([, value]) => value != null);
    return super.serialize(new UrlTree(root, Object.fromEntries(given), fragment));
  }
}
