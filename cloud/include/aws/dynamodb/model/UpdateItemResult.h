#pragma once

namespace Aws::DynamoDB::Model {
class UpdateItemResult { };
}
