import { FileFormat, type AttachmentFile, type FileRecord } from '../../src/app/core/file.ts';
import type { CustomFieldData } from '../../src/app/shared/custom-fields/custom-field.ts';
import type { Session } from '../router.ts';
import { customFields } from './custom-fields.ts';
import { devices } from './devices.ts';
import { files, storePicture } from './files.ts';
import { customerFor, deviceBranchFor, modelFor, specificationFor } from './typed-entries.ts';
import type { Work } from './works.ts';

/** What a form about an order says of its machine; whatever the user left empty is null or absent. */
type Entered = Partial<
  Record<
    | 'serials'
    | 'smallClass'
    | 'specification'
    | 'specificationName'
    | 'brand'
    | 'model'
    | 'modelName'
    | 'customId'
    | 'customCorpName'
    | 'deviceBranch'
    | 'deviceBranchName'
    | 'contactName'
    | 'contactPhone'
    | 'district'
    | 'address',
    string | null
  >
>;

/** Which machine an order is about, by the names that both the request and the finish have for it. */
export function machineOf(body: Entered): Partial<Work> {
  const { serials: serial, specification, specificationName, model, modelName } = body;
  const smallClass = body.smallClass ?? '';
  const brand = body.brand ?? '';
  return {
    deviceId: devices.find((one) => one.serial === serial)?.deviceId,
    serial: serial ?? '',
    smallClass,
    specification: specification
      ? specificationFor(smallClass, specification, specificationName ?? '').id
      : undefined,
    brand,
    model: model ? modelFor(brand, smallClass, model, modelName ?? '').id : undefined,
  };
}

/** Where the machine stands. */
export function placeOf(demanderCorp: string, body: Entered) {
  const { customId, customCorpName, deviceBranch: branchId, deviceBranchName } = body;
  const customer = customerFor(demanderCorp, customId ?? '', customCorpName ?? '');
  const place = {
    branchName: deviceBranchName ?? '',
    contactName: body.contactName ?? '',
    contactPhone: body.contactPhone ?? '',
    district: body.district ?? '',
    address: body.address ?? '',
  };
  return {
    customId: customer.customId,
    customCorp: customer.customCorp,
    contactName: place.contactName,
    contactPhone: place.contactPhone,
    district: place.district,
    address: place.address,
    deviceBranch: branchId ? deviceBranchFor(customer, { branchId, ...place }).branchId : undefined,
  };
}

/** Photos are uploaded as they are chosen; one that isn't here yet is taken from the request. */
export function keepFiles(session: Session, fileList: AttachmentFile[]): Promise<FileRecord[]> {
  const kept = fileList.map(async ({ id, url, name, size = 0 }) => {
    const isHere = files.some(({ fileId }) => fileId === id);
    const fileId = isHere ? id : (await storePicture(session, url, name)).fileId;
    return { fileId, format: FileFormat.IMAGE, size };
  });
  return Promise.all(kept);
}

/** A corporation's own fields, with the names that the order shows. */
export function namedFields(data: readonly CustomFieldData[] = []): Work['customFieldDataList'] {
  return data.map(({ fieldId, fieldValue }) => ({
    fieldId,
    fieldName: customFields.find((field) => field.fieldId === fieldId)?.fieldName ?? '',
    fieldValue,
  }));
}
