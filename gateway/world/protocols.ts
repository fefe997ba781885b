import type { ProtocolInfo } from '../../src/app/sign-in/protocol/protocol-info.ts';
import { records } from '../records.ts';

export interface Protocol extends Omit<ProtocolInfo, 'needSign'> {
  /** The users who have yet to agree to the current version. */
  unsignedBy: string[];
  paragraphs: [title: string, text: string][];
}

const updateDate = '2026-06-01';

export const protocols = records<Protocol>(() => [
  {
    id: 1,
    name: '《用户服务协议》',
    url: '/api/uas/protocol/document/1',
    updateDate,
    unsignedBy: ['1010'],
    paragraphs: [
      [
        '一、服务内容',
        'Qorra 为设备使用单位、服务商及其工程师提供报修、派单、现场服务、备件申请与服务评价等功能。您注册账号并使用上述功能，即表示您已阅读并同意本协议。',
      ],
      [
        '二、账号与密码',
        '账号以您本人的手机号码注册，仅供您本人使用。请妥善保管密码与短信验证码，不要告诉他人；发现账号被他人使用时，请立即修改密码并联系客服。',
      ],
      [
        '三、使用规范',
        '请如实填写工单、签到、照片与签名等服务记录。不得上传与服务无关的内容，不得以任何方式干扰平台的正常运行。',
      ],
      [
        '四、服务记录',
        '服务记录属于您所在的企业。您离开企业后，不再能够查看该企业的工单、设备与客户资料。',
      ],
      [
        '五、协议的变更',
        '协议更新后，我们会在您进入首页时提示您重新确认。您不同意更新内容的，可以停止使用本服务。',
      ],
    ],
  },
  {
    id: 2,
    name: '《隐私政策》',
    url: '/api/uas/protocol/document/2',
    updateDate,
    unsignedBy: ['1010'],
    paragraphs: [
      [
        '一、我们收集的信息',
        '注册时收集您的手机号码；实名认证时收集您的姓名与证件信息；执行工单时收集您上传的照片、签名与服务说明。',
      ],
      [
        '二、位置信息',
        '工程师接单、出发、签到时，我们记录当时的位置；每日 7 时至 21 时应用使用期间，位置会定时上报，用于就近派单与行程核对。您可以在手机设置中关闭定位权限。',
      ],
      ['三、相机与相册', '仅在您拍照、选择照片或扫描条码时使用相机与相册，不会在后台读取。'],
      [
        '四、信息的共享',
        '您的姓名与联系电话会提供给工单的客户、派单人员与服务工程师。除法律法规要求外，我们不向其他第三方提供您的个人信息。',
      ],
      [
        '五、您的权利',
        '您可以在“我的”中查看、修改个人资料，也可以联系客服注销账号。注销后，我们将删除您的个人信息或作匿名化处理。',
      ],
    ],
  },
]);
