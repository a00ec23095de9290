import type { Actor } from '@/runtime/pages'
import { arePermitted, requestPermission, type Capability } from '@/runtime/permissions'
import { platform } from '@/runtime/system'
import { $query } from '@/services/dialogs/dialogs'

interface Permission {
  needs: Capability[]
  /** why the app asks */
  explanation: string
  /** once granted it is not looked at again while the app runs */
  granted?: boolean
}

const permissionTable = {
  location: { needs: ['location'], explanation: '我们将获取位置权限，以便于根据您所在位置提供配送服务，拒绝或返回不影响其他功能使用。' },
  photo: {
    needs: ['files', 'camera-app'],
    explanation:
      '我们将获取您的摄像头、相册、文件访问权限，用于识别二维码、上传头像、提交售后、发布动态等场景，拒绝或返回不影响其他功能使用。',
  },
  file: {
    needs: ['files'],
    explanation: '我们将获取您的相册媒体访问权限，用于上传头像、提交售后、发布动态等场景，拒绝或返回不影响其他功能使用。',
  },
  camera: {
    needs: ['camera-app'],
    explanation:
      '我们将获取您的摄像头权限以便于拍摄照片或者视频，用于拍照上传、提交售后、发布个人动态等场景，拒绝或返回不影响其他功能使用。',
  },
  video: {
    needs: ['camera-app', 'files'],
    explanation:
      '我们将获取您的摄像头、录音、文件访问权限以便于拍摄照片或者视频，用于提交售后、发布个人动态等场景，拒绝或返回不影响其他功能使用。',
  },
  save: { needs: ['files'], explanation: '我们将向你的文件系统写入数据，用于保存图片或者视频数据，拒绝或返回不影响其他功能使用。' },
  call: { needs: ['calls'], explanation: '将使用手机拨打电话功能，用于联系平台客服，拒绝或返回不影响其他功能使用。' },
  record: {
    needs: ['microphone'],
    explanation: '我们将获取您的麦克风权限，用于语音转文字功能，让您可以通过语音输入与AI助手对话，拒绝或返回不影响其他功能使用。',
  },
  scancode: { needs: ['camera'], explanation: '我们将获取您的摄像头权限，用于识别二维码等场景，拒绝或返回不影响其他功能使用。' },
} satisfies Record<string, Permission>

export type PermissionType = keyof typeof permissionTable

/**
 * Whether the app may use something of the phone. What is missing is explained first and then asked for; calls are
 * explained once in any case. "取消" always means no. Only Android phones need this, others ask at the use itself.
 */
export async function $checkPermission(by: Actor, type: PermissionType | (string & {}), explanation?: string): Promise<boolean> {
  if (platform !== 'android') return true
  if (!Object.hasOwn(permissionTable, type)) {
    console.warn('has no permission type', type)
    return true
  }
  const permission: Permission = permissionTable[type as PermissionType]
  if (permission.granted) return true
  let granted = false
  try {
    granted = await arePermitted(permission.needs)
    if (!granted || type === 'call') granted = (await $query(by, explanation || permission.explanation)) && (await request(permission))
    permission.granted = granted
  } catch (error) {
    console.error(`permission "${type}" could not be checked`, error)
  }
  return granted
}

const OUTCOMES = { '1': '已获得授权', '0': '未获得授权', '-1': '被永久拒绝权限' }

async function request({ needs }: Permission): Promise<boolean> {
  const outcome = await requestPermission(needs)
  console.info(OUTCOMES[outcome])
  return outcome === 1
}
