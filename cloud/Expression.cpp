/*
 * Interprets two forms of DynamoDB expressions: an update with one SET or ADD list, and a
 * condition of one name equal to one value. Reader splits the text into tokens when it is made,
 * and the two functions then take them in order while it resolves the placeholders. finish() has
 * to come last, as it refuses leftover tokens and placeholders that were sent but not used.
 * Whatever does not fit throws CloudError. applyUpdate() changes the item as it reads, so after an
 * exception the item may be partly updated and should be discarded.
 */
#include "cloud/Expression.h"

#include <algorithm>
#include <cctype>
#include <cstdlib>
#include <limits>
#include <set>
#include <vector>

#include "cloud/CloudError.h"
#include "cloud/ReservedWords.h"

using Aws::DynamoDB::Model::ValueType;

namespace {
// Words, "=" and "," of an expression, with what its placeholders stand for.
class Reader {
public:
    // Cuts "SET #a=:b, c = :d" into SET, #a, =, :b, a comma, c, = and :d. A sign is a token by
    // itself even without spaces around it, and a word runs up to the next sign or space.
    Reader(const std::string& text, const Aws::Map<Aws::String, Aws::String>& names, const Item& values)
        : m_names(names)
        , m_values(values)
    {
        for (size_t at = 0; at < text.size();) {
            const size_t start = at++;
            if (std::isspace(static_cast<unsigned char>(text[start])))
                continue;
            if (!isSign(text[start]))
                while (at < text.size() && !isSign(text[at]) && !std::isspace(static_cast<unsigned char>(text[at])))
                    ++at;
            m_tokens.push_back(text.substr(start, at - start));
        }
    }

    bool isAtEnd() const { return m_next == m_tokens.size(); }

    std::string next()
    {
        if (isAtEnd())
            throw CloudError("Invalid expression: Syntax error; unexpected end");
        return m_tokens[m_next++];
    }

    void expect(const std::string& sign)
    {
        if (const std::string token = next(); token != sign)
            throw CloudError("Invalid expression: Syntax error; token: \"" + token + "\"");
    }

    bool skip(const std::string& sign)
    {
        const bool isThere = !isAtEnd() && m_tokens[m_next] == sign;
        // Adds 1 when the sign is there and 0 otherwise, so a token that does not match stays for
        // the next reader.
        m_next += isThere;
        return isThere;
    }

    std::string path()
    {
        const std::string token = next();
        // A name written out must start with a letter or underscore and be no reserved word. One
        // behind a # placeholder is free of both rules. Tokens have at least one character, so
        // front() is valid.
        if (!token.starts_with('#')) {
            if (!std::isalpha(static_cast<unsigned char>(token.front())) && token.front() != '_')
                throw CloudError("Invalid expression: Syntax error; token: \"" + token + "\"");
            if (isReservedWord(token))
                throw CloudError("Attribute name is a reserved keyword; reserved keyword: " + token);
            return token;
        }
        const auto found = m_names.find(token.c_str());
        if (found == m_names.end())
            throw CloudError("An expression attribute name used in the document path is not defined: " + token);
        // A set, so that a placeholder used twice still counts once in finish().
        m_used.insert(token);
        return found->second.c_str();
    }

    const AttributeValue& value()
    {
        const std::string token = next();
        const auto found = m_values.find(token.c_str());
        if (!token.starts_with(':') || found == m_values.end())
            throw CloudError("An expression attribute value used in expression is not defined: " + token);
        m_used.insert(token);
        return found->second;
    }

    void finish() const
    {
        if (!isAtEnd())
            throw CloudError("Invalid expression: Syntax error; token: \"" + m_tokens[m_next] + "\"");
        // Names start with # and values with a colon, so the two kinds can't be mistaken for each
        // other in the set. With two names and one value sent, three must have been used; two
        // would throw.
        if (m_used.size() != m_names.size() + m_values.size())
            throw CloudError("Value provided in ExpressionAttributeNames or ExpressionAttributeValues unused");
    }

private:
    static bool isSign(char character) { return character == '=' || character == ','; }

    // Both maps are referred to, not copied, and have to outlive the reader and the references
    // that value() returns.
    const Aws::Map<Aws::String, Aws::String>& m_names;
    const Item& m_values;
    std::vector<std::string> m_tokens;
    size_t m_next = 0;
    std::set<std::string> m_used;
};

int64_t clampedSum(int64_t left, int64_t right)
{
    int64_t sum = 0;
    if (!__builtin_add_overflow(left, right, &sum))
        return sum;
    // A sum can only overflow when both numbers have the same sign, so the sign of one tells which
    // limit was passed.
    return left > 0 ? std::numeric_limits<int64_t>::max() : std::numeric_limits<int64_t>::min();
}

void add(AttributeValue& value, const AttributeValue& amount)
{
    // The caller's item[...] has just created a missing attribute without a type. It counts as 0,
    // so adding 5 to it gives 5, whereas an attribute of another type, such as text, is refused.
    const bool isMissing = value.GetType() == ValueType::NULLVALUE;
    if ((!isMissing && value.GetType() != ValueType::NUMBER) || amount.GetType() != ValueType::NUMBER)
        throw CloudError("An operand in the update expression has an incorrect data type");
    const int64_t before = std::strtoll(value.GetN().c_str(), nullptr, 10);
    value = numberValue(clampedSum(before, std::strtoll(amount.GetN().c_str(), nullptr, 10)));
}
}

void applyUpdate(Item& item, const Item& key, const std::string& expression,
    const Aws::Map<Aws::String, Aws::String>& names, const Item& values)
{
    Reader reader(expression, names, values);
    std::string keyword = reader.next();
    // Makes "set" and "Set" work like "SET". The letter is taken as unsigned because toupper() is
    // undefined for negative values.
    std::transform(
        keyword.begin(), keyword.end(), keyword.begin(), [](unsigned char letter) { return std::toupper(letter); });
    if (keyword != "SET" && keyword != "ADD")
        throw CloudError("Invalid UpdateExpression: Syntax error; token: \"" + keyword + "\"");
    // One keyword governs the whole list: "SET a = :x, b = :y" sets both, while a second keyword
    // after the list is left over and refused by finish().
    do {
        const std::string path = reader.path();
        // Key attributes identify the row, so an update may not touch them, not even to set the
        // same value.
        if (key.contains(path.c_str()))
            throw CloudError("Cannot update attribute " + path + ". This attribute is part of the key");
        if (keyword == "SET") {
            reader.expect("=");
            item[path.c_str()] = reader.value();
        } else {
            // ADD has no "=" between name and value, as in "ADD Level :one".
            add(item[path.c_str()], reader.value());
        }
    } while (reader.skip(","));
    reader.finish();
}

// Reads "Board = :b" into the name Board and the value sent for :b. A second condition joined with
// AND is left over and makes finish() throw.
std::pair<std::string, AttributeValue> readCondition(
    const std::string& condition, const Aws::Map<Aws::String, Aws::String>& names, const Item& values)
{
    Reader reader(condition, names, values);
    std::string path = reader.path();
    reader.expect("=");
    AttributeValue value = reader.value();
    reader.finish();
    return {std::move(path), std::move(value)};
}
