/*
 * Lists account pages as data: the address to open, the account to open it as, and a text the page
 * shows. Entries without `as` name no account. Where the account's usual state would not bring up
 * the wanted view, `prepare` steers the server to it.
 */
import type { Sample } from '../support/samples'

/**
 * Laid over the florist's certification for the sample with `step=2`, so that the step asking for
 * the licence photo is what appears. The buyer's sample with `step=3` needs no such change.
 */
const unfinished = { status: 0, initstatus: 0, suimages: '', idcardimgf: '', idcardimgb: '' }

export const samples: Sample[] = [
  { address: '/pages/home/me', as: 'buyer', shows: '春天里花艺', still: true },
  { address: '/pages/other/login', shows: '用户登录', still: true },
  { address: '/pages/other/pwdlogin', shows: '密码登录', still: true },
  { address: '/pages/me/welcome', as: 'newcomer', shows: '我所在的城市', still: true },
  { address: '/pages/other/setting', as: 'buyer', shows: '账号管理', still: true },
  {
    address: '/pages/other/account',
    as: 'buyer',
    shows: '半夏花坊',
    // The expected name belongs to this second account, not to the buyer who opens the page. The
    // empty `then` drops whatever the steering answers, so the promise resolves to nothing.
    prepare: ({ steer }) => steer('signedInBefore', 'florist').then(() => {}),
  },
  { address: '/pages/other/security', as: 'buyer', shows: '重置支付密码', still: true },
  { address: '/pages/me/password/change', as: 'buyer', shows: '忘记密码', still: true },
  { address: '/pages/me/password/changepay', as: 'buyer', shows: '忘记支付密码', still: true },
  { address: '/pages/me/password/reset', shows: '获取验证码', still: true },
  { address: '/pages/me/password/resetpay', as: 'buyer', shows: '获取验证码', still: true },
  { address: '/pages/me/closeaccount', as: 'buyer', shows: '同意注销', still: true },
  { address: '/pages/me/setinfo', as: 'buyer', shows: '点击修改头像', still: true },
  {
    address: '/pages/me/realname',
    as: 'newcomer',
    shows: '保存地址为收件地址',
    // Gives the newcomer an area before the form opens.
    prepare: ({ steer }) => steer('user', { area: { id: 530100 } }),
  },
  {
    address: '/pages/me/realname?step=2',
    as: 'florist',
    shows: '营业执照照片',
    prepare: ({ steer }) => steer('certification', unfinished).then(() => {}),
  },
  { address: '/pages/me/realname?step=3', as: 'buyer', shows: '实名认证成功' },
  { address: '/pages/other/appauth?tag=partnerapp', as: 'buyer', shows: '被授权机构' },
  { address: '/pages/other/about', shows: '已是最新版', still: true },
  { address: '/pages/other/updatelist', shows: '体验优化' },
  { address: '/pages/other/help', shows: '怎样申请售后' },
  { address: '/pages/other/statement', shows: '经营主体自我声明', still: true },
]
