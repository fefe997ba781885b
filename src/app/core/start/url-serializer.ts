import { DefaultUrlSerializer, UrlTree } from '@angular/router';

/** A query value that there isn't stays out of the address, where it would become the text "undefined". */
export class AppUrlSerializer extends DefaultUrlSerializer {
  override serialize({ root, queryParams, fragment }: UrlTree): string {
    const given = Object.entries(queryParams).filter(([, value]) => value != null);
    return super.serialize(new UrlTree(root, Object.fromEntries(given), fragment));
  }
}
