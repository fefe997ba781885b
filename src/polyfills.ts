// What web views lack that are older than Chrome 93. With its ending named in angular.json, the build
// would take this for zone.js, and rewrite each `async`.
Object.hasOwn ??= (record, key) => Object.prototype.hasOwnProperty.call(record, key);
for (const { prototype } of [Array, String]) {
  prototype.at ??= function (this: ArrayLike<unknown>, index: number) {
    return this[index < 0 ? index + this.length : index];
  };
}
